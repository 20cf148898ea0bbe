import type { Doorway } from './doorway';

/** The channel on which a page asks what it may capture. */
export const CAPTURE = 'browser-shell:capture-display';
/** The channel on which it reports that the capture has started or failed. */
export const CAPTURED = 'browser-shell:display-captured';

/** The channel on which it asks whether it may use the full screen. */
export const FILL_DISPLAY = 'browser-shell:fill-display';

/**
 * Asks the program before a page gets a microphone, a camera or the display: a browser without a
 * display would allow everything. Runs in the page, so it can't use anything from outside.
 */
export function guardMedia(doorway: Doorway): void {
  // A video player's own button can't be blocked, so leave the full screen again.
  document.addEventListener('fullscreenchange', async () => {
    if (document.fullscreenElement && !(await doorway.call('fillDisplay'))) {
      await document.exitFullscreen();
    }
  });
  const { mediaDevices, permissions } = navigator;
  if (!mediaDevices) return;
  const getUserMedia = mediaDevices.getUserMedia.bind(mediaDevices);
  const getDisplayMedia = mediaDevices.getDisplayMedia.bind(mediaDevices);
  const refuse = () => new DOMException('Permission denied', 'NotAllowedError');

  mediaDevices.getUserMedia = async (constraints = {}) => {
    for (const name of ['microphone', 'camera'] as const) {
      const isWanted = name === 'camera' ? constraints.video : constraints.audio;
      if (isWanted && (await permissions.query({ name })).state === 'denied') throw refuse();
    }
    return getUserMedia(constraints);
  };
  mediaDevices.getDisplayMedia = async (options = {}) => {
    if (!navigator.userActivation.isActive) {
      throw new DOMException('The user has to click before this', 'InvalidStateError');
    }
    const { video = true, audio = false } = options;
    const kind = await doorway.call('captureDisplay', Boolean(video), Boolean(audio));
    if (!kind) throw refuse();
    const only = kind === 'window' && { monitorTypeSurfaces: 'exclude' };
    return getDisplayMedia({ ...options, ...only }).finally(() => doorway.call('displayCaptured'));
  };
}
