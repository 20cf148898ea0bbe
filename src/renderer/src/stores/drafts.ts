import { codeOf } from '#shared/codedError';
import { errorMessageOf } from '#shared/ipc/rejection';
import { kez } from '../link/kez';
import { inProfile, onProfileEnd, profileStore } from '../link/profileStore';
import { useSaveFailure } from './preferences';

// The texts that the user has typed, but not sent or saved. They are stored at once, so that they
// outlive the page, the program and the sign-in. Begin a key about a companion with her id and ":":
// the draft is then deleted with her. If the type of a draft changes, change its key too.

const useDraftStore = profileStore<Readonly<Record<string, unknown>>>({});

/** Whether the profile has closed, and the drafts of the next one aren't loaded yet. */
let isBetweenProfiles = false;

/** Returns a draft, or `null` if there is none. */
export const draftOf = <Draft>(key: string) =>
  (useDraftStore.getState()[key] as Draft | undefined) ?? null;

/** Like `draftOf`, for components. */
export const useDraft = <Draft>(key: string) =>
  useDraftStore((drafts) => drafts[key] as Draft | undefined) ?? null;

/** Keeps a draft, or deletes it if it is `null`. */
export function keepDraft(key: string, draft: unknown): void {
  const { [key]: before, ...others } = useDraftStore.getState();
  if (draft === null && before === undefined) return;
  useDraftStore.setState(draft === null ? others : { ...others, [key]: draft }, true);
  if (isBetweenProfiles) return;
  kez.keepDraft(key, draft).then(
    () => noteFailure(null),
    (error) => {
      console.warn("a draft isn't kept:", error);
      // The page drops the drafts of the old account anyway.
      if (codeOf(error) !== 'ACCOUNT_SWITCHING') noteFailure(errorMessageOf(error));
    },
  );
}

/** The last draft couldn't be stored. */
let hasFailed = false;

/** Warns the user while drafts can't be stored, but not again for each letter. */
function noteFailure(why: string | null): void {
  if (hasFailed !== (why !== null)) useSaveFailure.setState(why);
  hasFailed = why !== null;
}

/** Deletes all drafts about a removed companion. */
export function forgetDrafts(companionId: string): void {
  for (const key of Object.keys(useDraftStore.getState())) {
    if (key.split(':')[0] === companionId) keepDraft(key, null);
  }
}

/** Loads the drafts from the last time that the profile was open. */
export async function loadDrafts(): Promise<void> {
  const stored = await inProfile(kez.listDrafts()).catch(() => ({}));
  useDraftStore.setState((current) => ({ ...stored, ...current }));
  isBetweenProfiles = false;
}

// Their file stays. An editor that closes with its profile finds nothing to save.
onProfileEnd(() => {
  isBetweenProfiles = true;
  hasFailed = false;
  useDraftStore.setState({}, true);
});
