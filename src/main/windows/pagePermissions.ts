import { session, type WebContents } from 'electron';
import { isOurPage } from '../ipc/pages';

/** The permissions of the interface. "media" excludes the camera. */
const INTERFACE_MAY = [
  'media',
  'audioCapture',
  'microphone',
  'clipboard-sanitized-write',
  'fullscreen',
];

/** Pages that may capture the screen once. What they capture is chosen elsewhere. */
const viewers = new WeakSet<WebContents>();
export const allowScreenCapture = (page: WebContents): void => void viewers.add(page);

/** Handles permission requests: our pages get those in `named`, others get none. */
export function grantPagePermissions(named: readonly string[] = INTERFACE_MAY): void {
  const granted = (
    page: WebContents | null,
    permission: string,
    isMainFrame: boolean,
    media: readonly (string | undefined)[] = [],
  ) =>
    page !== null &&
    isMainFrame &&
    isOurPage(page, page.mainFrame) &&
    (permission === 'display-capture'
      ? viewers.has(page)
      : named.includes(permission) && !media.includes('video'));

  session.defaultSession.setPermissionRequestHandler((page, permission, answer, details) => {
    const { isMainFrame } = details;
    const media = 'mediaTypes' in details ? details.mediaTypes : undefined;
    const isGranted = granted(page, permission, isMainFrame, media);
    if (isGranted && permission === 'display-capture') viewers.delete(page);
    answer(isGranted);
  });
  session.defaultSession.setPermissionCheckHandler(
    (page, permission, _origin, { isMainFrame, mediaType }) =>
      granted(page, permission, isMainFrame, [mediaType]),
  );
}
