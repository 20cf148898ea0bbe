import { useSyncExternalStore } from 'react';
import { type Message, msg } from '#shared/i18n/message';
import { THEME_NAMES, type ThemeName } from '#shared/themes';
import { Group } from '../components/Group';
import { Row } from '../components/Row';
import { Swatches } from '../components/Swatches';
import { resolveMode, subscribeSystemTheme } from '../components/theme';
import { useT } from '../i18n/lang';
import { usePreference } from '../stores/preferences';
import { BackgroundRows } from './background/BackgroundRows';

const halves = (first: string, second: string) =>
  `linear-gradient(135deg, ${first} 49.5%, ${second} 50.5%)`;

const SWATCHES: Readonly<Record<ThemeName, { name: Message; look: string }>> = {
  midnight: { name: msg('Midnight'), look: halves('#04070f', '#7fb0ff') },
  ice: { name: msg('Ice'), look: halves('#f3f8ff', '#7fb0ff') },
  acorn: { name: msg('Acorn'), look: halves('#f8f3ea', '#ad8a63') },
  mint: { name: msg('Mint'), look: halves('#eff8f2', '#57b47c') },
};

export function ThemeGroup() {
  const t = useT();
  const [mode, setMode] = usePreference('theme_mode');
  const worn = useSyncExternalStore(subscribeSystemTheme, () => resolveMode(mode));
  return (
    <Group title={t('Theme')} data-tutorial="theme-group">
      <Row label={t('Theme')}>
        <Swatches
          size="lg"
          aria-label={t('Theme')}
          value={worn}
          swatches={THEME_NAMES.map((value) => ({
            value,
            name: t(SWATCHES[value].name),
            look: SWATCHES[value].look,
          }))}
          onPick={(picked) => {
            if (picked !== mode) void setMode(picked);
          }}
        />
      </Row>
      <BackgroundRows />
    </Group>
  );
}
