import type { LibraryAvatar } from '#shared/faces/avatarLibrary';
import { type Message, msg } from '#shared/i18n/message';

export const LAST_PUBLIC = msg('A public companion needs at least one public avatar.');

const REFUSALS: Partial<Record<string, Message>> = {
  offline: msg("You're offline. Avatar changes need a connection."),
  signed_out: msg('Sign in to change avatars.'),
  too_big: msg('That file is too big.'),
  too_many: msg('This companion has the most avatars it can hold. Delete one first.'),
  quota: msg('Your avatar storage is full. Delete an avatar first.'),
  last_public: LAST_PUBLIC,
  not_shareable: msg('This avatar did not pass review, so it cannot be public.'),
  card_avatar: msg('The card image stays an avatar. Change the card image instead.'),
  bad_content: msg('That file is not a supported image or model.'),
  bad_kind: msg('That file is not a supported image or model.'),
  import_failed: msg('That model could not be read. Check it is a Live2D or rig zip.'),
  rate_limited: msg('Too many changes at once. Try again in a minute.'),
  staging_quota: msg('You uploaded a lot in the last hour. Try again later.'),
  busy: msg('The server is busy. Try again in a minute.'),
  processing: msg('Still checking that file. It will show up here soon.'),
};

/** Returns the text for an error of the library. */
export const refusalText = (code: string): Message =>
  REFUSALS[code] ?? msg('Something went wrong with avatars. Try again.');

const KINDS: Partial<Record<LibraryAvatar['kind'], Message>> = {
  live2d: msg('Live2D'),
  rig: msg('Rigged model'),
};
export const kindText = ({ kind }: LibraryAvatar): Message => KINDS[kind] ?? msg('Image');
