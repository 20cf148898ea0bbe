import { app } from 'electron';
import semver from 'semver';
import type { VelopackAsset } from 'velopack';
import { type Feed, readFeedText } from './feed';
import type { Library } from './library';

/** A replacement for Velopack's library in tests. */
export const testLibrary = ({ address, channel }: Feed): Library => ({
  async checkForUpdatesAsync() {
    const list = await readFeedText(address, `releases.${channel}.json`);
    if (list === undefined) throw new Error('HTTP 404');
    const { Assets } = JSON.parse(list) as { Assets: VelopackAsset[] };
    const [latest] = Assets.sort((a, b) => semver.rcompare(a.Version, b.Version));
    if (!latest || !semver.gt(latest.Version, app.getVersion())) return null;
    return { TargetFullRelease: latest, DeltasToTarget: [], IsDowngrade: false };
  },
});
