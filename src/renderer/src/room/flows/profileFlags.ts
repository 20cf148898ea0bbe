import { useDataStore } from '../../stores/dataStore';

/** Something that each account is shown only once on this computer. */
function profileFlag(name: string) {
  const key = () => `${name}.${useDataStore.getState().scope}`;
  return {
    isSet: () => localStorage.getItem(key()) === '1',
    set: () => localStorage.setItem(key(), '1'),
  };
}

export const introSeen = profileFlag('kez.kezlinkIntroSeen.v1');
export const liveHintDone = profileFlag('kez.kezlinkLiveHint.v1');
export const tipDone = profileFlag('kez.razodadadTipDone.v1');
