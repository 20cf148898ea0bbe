import type { WizardInstallResult, WizardProgressEvent, WizardRun } from '#shared/minecraft/wizard';

type Tell = (progress: WizardProgressEvent) => void;

/** Prepares installs, one after another, as far as nobody cancels. */
export async function runSetup(run: WizardRun, tell: Tell): Promise<WizardInstallResult[]> {
  const message = 'the setup of Minecraft is not finished yet';
  return run.installIds.map((installId) => {
    tell({ installId, stage: 'failed', error: 'FABRIC_INSTALL_FAILED', message });
    return { installId, ok: false, error: 'FABRIC_INSTALL_FAILED', message };
  });
}

export function cancelSetup(_sessionId: string): void {}
