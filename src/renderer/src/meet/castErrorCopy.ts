import type { CreationFailure } from '#shared/creation';
import { type Message, msg } from '#shared/i18n/message';

/** Why a companion couldn't be created, and what the user can do. */
export const CAST_ERROR_COPY: Readonly<Record<CreationFailure, { title: Message; body: Message }>> =
  {
    not_signed_in: {
      title: msg('Sign in to continue'),
      body: msg('Meeting a unique companion needs a Kez account. Sign in and try again.'),
    },
    slot_limit: {
      title: msg('Your slots are full'),
      body: msg('Free up one of your companion slots, then cast again.'),
    },
    daily_limit: {
      title: msg('That’s enough casting for today'),
      body: msg('You’ve reached today’s limit. Come back tomorrow to meet someone new.'),
    },
    generation_failed: {
      title: msg('The cast didn’t take'),
      body: msg('Something went wrong weaving your companion. Let’s try once more.'),
    },
    network: {
      title: msg('Couldn’t reach the aether'),
      body: msg('Check your connection and try the ritual again.'),
    },
  };
