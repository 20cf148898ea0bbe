import type { Protocol } from 'devtools-protocol';
import type {
  Session as ElectronSession,
  Streams,
  WebContents,
  WebRequest,
  WebRequestFilter,
} from 'electron';
import { toBrowser } from './addresses';
import { browser, CAPTURED_TITLE, isHeadless } from './browser';
import { rename } from './display/windows';
import { ipcMain } from './ipcMain';
import { named } from './lacking';
import { CAPTURE, CAPTURED, FILL_DISPLAY } from './page/media';
import { resolveProxy } from './proxy';
import { onceReady } from './ready';

type RequestHandler = NonNullable<Parameters<ElectronSession['setPermissionRequestHandler']>[0]>;
type CheckHandler = NonNullable<Parameters<ElectronSession['setPermissionCheckHandler']>[0]>;
type Permission = Parameters<RequestHandler>[1] & Parameters<CheckHandler>[1];
type CaptureHandler = Parameters<ElectronSession['setDisplayMediaRequestHandler']>[0];
type HeadersListener = Parameters<WebRequest['onHeadersReceived']>[0];

interface Grant {
  permission: Permission;
  mediaType?: 'audio' | 'video';
  grants: Protocol.Browser.PermissionType[];
}

const known: Grant[] = [
  { permission: 'media', mediaType: 'audio', grants: ['audioCapture'] },
  { permission: 'media', mediaType: 'video', grants: ['videoCapture'] },
  { permission: 'clipboard-read', grants: ['clipboardReadWrite'] },
  { permission: 'clipboard-sanitized-write', grants: ['clipboardSanitizedWrite'] },
  { permission: 'loopback-network', grants: ['loopbackNetwork'] },
  { permission: 'notifications', grants: ['notifications'] },
  { permission: 'geolocation', grants: ['geolocation'] },
  { permission: 'idle-detection', grants: ['idleDetection'] },
  { permission: 'persistent-storage', grants: ['durableStorage'] },
  { permission: 'screen-wake-lock', grants: ['wakeLockScreen'] },
];

/** Never granted in advance: the program decides on each request. */
const SCREEN: Grant = { permission: 'display-capture', mediaType: 'video', grants: [] };

let mayRequest: RequestHandler | null = null;
let mayUse: CheckHandler | null = null;
let mayCapture: CaptureHandler = null;

/** The program's listener for the headers of documents that match `urls`. */
export const headersReceived: { urls: string[]; listener: HeadersListener } = {
  urls: [],
  listener: null,
};

const webRequest = named('webRequest', {
  onHeadersReceived: (
    filter: WebRequestFilter | HeadersListener,
    listener: HeadersListener = null,
  ) => {
    const hasFilter = typeof filter === 'object' && filter !== null;
    headersReceived.urls = hasFilter ? filter.urls : ['*'];
    headersReceived.listener = hasFilter ? listener : filter;
  },
}) as unknown as WebRequest;

export const defaultSession = named('session', {
  clearData: async () => {
    const { browser: session } = await browser();
    const { targetInfos } = await session.send('Target.getTargets');
    const origins = new Set(targetInfos.map(({ url }) => new URL(url).origin));
    for (const origin of origins) {
      if (origin === 'null') continue;
      await session.send('Storage.clearDataForOrigin', { origin, storageTypes: 'all' });
    }
  },
  resolveProxy: async (url) => resolveProxy(url),
  setDisplayMediaRequestHandler: (handler) => {
    mayCapture = handler;
  },
  setPermissionCheckHandler: (handler) => {
    mayUse = handler;
  },
  setPermissionRequestHandler: (handler) => {
    mayRequest = handler;
  },
  webRequest,
} satisfies Partial<ElectronSession>) as unknown as ElectronSession;

const module = named('session', {
  defaultSession,
  // Partitions are used only for the program's own requests, which store nothing here.
  fromPartition: () => defaultSession,
});
export const session = onceReady('session', module);

/**
 * Grants permissions in advance, because Chromium can't ask the program when a page needs one. Uses
 * the browser's session: grants from a page's session end for all pages when it closes.
 */
export async function grantPermissions(page: WebContents): Promise<void> {
  const { origin } = new URL(toBrowser(page.getURL()));
  const allowed = await Promise.all(
    known.map(async (grant) => ((await isAllowed(grant, page)) ? grant.grants : [])),
  );
  const { browser: session } = await browser();
  // Grant per origin: a grant without one replaces those of all pages.
  const where = origin === 'null' ? {} : { origin };
  session.sendAndForget('Browser.grantPermissions', { permissions: allowed.flat(), ...where });
}

async function isAllowed({ permission, mediaType }: Grant, page: WebContents): Promise<boolean> {
  const requestingUrl = page.getURL();
  const details = { isMainFrame: true, requestingUrl };
  const { origin } = new URL(requestingUrl);
  if (mayUse && !mayUse(page, permission, origin, { ...details, mediaType })) return false;
  return new Promise((resolve) => {
    const mediaTypes = mediaType && [mediaType];
    if (mayRequest) mayRequest(page, permission, resolve, { ...details, mediaTypes });
    else resolve(true);
  });
}

/** Restores the title of the captured window. */
let endCapture = () => {};

/** Chromium finds the window to capture only by its title, so rename it for a moment. */
ipcMain.handle(
  CAPTURE,
  async ({ sender, senderFrame: frame }, videoRequested: boolean, audioRequested: boolean) => {
    if (!(await isAllowed(SCREEN, sender))) return null;
    const request = { videoRequested, audioRequested, userGesture: true };
    const securityOrigin = frame?.origin ?? '';
    const streams = await new Promise<Streams | null>((resolve) => {
      if (mayCapture) mayCapture({ frame, securityOrigin, ...request }, resolve);
      else resolve(null);
    });
    if (!streams?.video) return null;
    const [kind, id] = 'id' in streams.video ? streams.video.id.split(':') : [];
    if (kind !== 'window' || isHeadless) return 'screen';
    endCapture();
    endCapture = await rename(Number(id), CAPTURED_TITLE);
    return 'window';
  },
);
ipcMain.on(CAPTURED, () => endCapture());

const FULL_SCREEN: Grant = { permission: 'fullscreen', grants: [] };
ipcMain.handle(FILL_DISPLAY, ({ sender }) => isAllowed(FULL_SCREEN, sender));
