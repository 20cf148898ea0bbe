import { type CallSetupStage, tagCallSetupStage } from '../audio/callErrors';

/** Runs one step of a call's set-up. Its errors carry the name of the step. */
export async function inStage<T>(stage: CallSetupStage, work: () => Promise<T>): Promise<T> {
  try {
    return await work();
  } catch (error) {
    throw tagCallSetupStage(error, stage);
  }
}
