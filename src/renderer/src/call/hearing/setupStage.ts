import { type CallSetupStage, tagCallSetupStage } from '../audio/callErrors';

/** Does one step of a call's set-up. What it throws tells which step that was. */
export async function inStage<T>(stage: CallSetupStage, work: () => Promise<T>): Promise<T> {
  try {
    return await work();
  } catch (error) {
    throw tagCallSetupStage(error, stage);
  }
}
