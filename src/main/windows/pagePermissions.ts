import { session, type WebContents } from 'electron';
import { isOurPage } from '../ipc/pages';

/** All that the interface may ask the system for. Of "media", it gets no camera. */
const INTERFACE_MAY = ['media', 'audioCapture', 'microphone', 'clipboard-sanitized-write'];

/** Answers for every page: one of ours gets what is named, and no other page gets anything. */
export function grantPagePermissions(named: readonly string[] = INTERFACE_MAY): void {
  const granted = (
    page: WebContents | null,
    permission: string,
    isMainFrame: boolean,
    media: readonly (string | undefined)[] = [],
  ) =>
    named.includes(permission) &&
    !media.includes('video') &&
    page !== null &&
    isMainFrame &&
    isOurPage(page, page.mainFrame);

  session.defaultSession.setPermissionRequestHandler((page, permission, answer, details) => {
    const { isMainFrame } = details;
    const media = 'mediaTypes' in details ? details.mediaTypes : undefined;
    answer(granted(page, permission, isMainFrame, media));
  });
  session.defaultSession.setPermissionCheckHandler(
    (page, permission, _origin, { isMainFrame, mediaType }) =>
      granted(page, permission, isMainFrame, [mediaType]),
  );
}
