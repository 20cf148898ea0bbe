import { profileNote } from '../../stores/profileNote';

/** A flag for things that each account sees only once on this computer. */
function profileFlag(name: string) {
  const note = profileNote(name);
  return { isSet: () => note.read() === '1', set: () => note.write('1') };
}

export const introSeen = profileFlag('kez.kezlinkIntroSeen.v1');
export const liveHintDone = profileFlag('kez.kezlinkLiveHint.v1');
export const tipDone = profileFlag('kez.razodadadTipDone.v1');
