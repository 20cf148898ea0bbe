import { session, type WebContents } from 'electron';
import { CodedError } from '#shared/codedError';
import { allowScreenCapture } from '../windows/pagePermissions';
import { listSources } from './sources';

/** The parts of a share that are needed to capture it. */
export interface SharedSource {
  sourceId: string;
  readonly state: { readonly sourceName: string };
}

interface Picture {
  id: string;
  name: string;
}

/**
 * Lets the page's next `getDisplayMedia` capture this source, if it is shared. Without this call, a
 * page captures nothing.
 */
export async function letCapture(
  page: WebContents,
  sourceId: string,
  shares: readonly SharedSource[],
): Promise<void> {
  const share = await findShare(sourceId, shares);
  if (!share) throw new CodedError('BACKSEAT_NOT_SHARED', 'nobody shares this source');
  allowScreenCapture(page);
  showNext(page, { id: sourceId, name: share.state.sourceName });
  // `getDisplayMedia` needs a user gesture, but a window may reopen without a click.
  await page.executeJavaScript('', true);
}

function showNext(page: WebContents, picture: Picture): void {
  let next: Picture | null = picture;
  session.defaultSession.setDisplayMediaRequestHandler(({ frame, audioRequested }, answer) => {
    if (!next || frame !== page.mainFrame) return answer(null);
    // Electron captures the computer's sound on Windows only.
    const hasSound = audioRequested && process.platform === 'win32';
    answer({ video: next, ...(hasSound && { audio: 'loopback' }) });
    next = null;
  });
}

async function findShare(
  sourceId: string,
  shares: readonly SharedSource[],
): Promise<SharedSource | undefined> {
  const named = shares.find((share) => share.sourceId === sourceId);
  if (named) return named;
  const sources = await listSources({ thumbnails: false });
  const source = sources.find(({ id }) => id === sourceId);
  const reopened = shares.find(
    (share) => source?.name === share.state.sourceName && share.sourceId.startsWith(source.kind),
  );
  // The window was closed and reopened with a new id. Use that id for all later actions too.
  if (reopened) reopened.sourceId = sourceId;
  return reopened;
}
