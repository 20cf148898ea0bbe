import { ask, push } from '../entry';

export const stardew = {
  installState: ask(),
  install: ask(),
  launch: ask(),
  chooseFolder: ask(),
  gameRunning: ask(),
  installProgress: push(),
};
