import type { Doorway } from './doorway';

/** The channel on which a page asks what of the display it may capture. */
export const CAPTURE = 'browser-shell:capture-display';
/** The one on which it says that it has the picture, or gets none. */
export const CAPTURED = 'browser-shell:display-captured';

/** The one on which it asks whether something in it may fill the display. */
export const FILL_DISPLAY = 'browser-shell:fill-display';

/**
 * Puts the program before the browser where a page wants a microphone, a camera or the display:
 * a browser without a display would grant everything. It stands alone.
 */
export function guardMedia(doorway: Doorway): void {
  // A player's own button can't be stopped beforehand.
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
