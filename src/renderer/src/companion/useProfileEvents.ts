import { useEffect, useRef } from 'react';
import { kez } from '../link/kez';
import type { ProfileTab } from '../stores/places';
import { isOwn, type ProfileKind } from './access';
import type { VoiceSample } from './profile';

/** Where a companion's page was opened from. */
export type Entrance = 'library' | 'chat' | 'world';

interface Shown {
  id: string;
  kind: ProfileKind;
  tab: ProfileTab;
  from: Entrance;
  inLibrary: boolean;
}

/** Tells analytics what is looked at on a companion's page, and gives what tells the rest. */
export function useProfileEvents({ id, kind, tab, from, inLibrary }: Shown) {
  const view = isOwn(kind) ? 'owner' : 'foreign';
  const read = useRef(new Set<string>());

  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each companion
  useEffect(() => {
    const event = { view, character_kind: kind, entry: from, in_library: inLibrary };
    kez.track('profile_viewed', event);
  }, [id]);
  useEffect(() => {
    kez.track('profile_tab_viewed', { tab, view, character_kind: kind });
  }, [tab, view, kind]);

  return {
    act: (action: string) =>
      kez.track('profile_action_clicked', { action, tab, character_kind: kind }),
    call: (cta: 'chat' | 'play' | 'invite') =>
      kez.track('profile_cta_clicked', { cta, view, character_kind: kind, entry: from }),
    sampled: (result: VoiceSample) =>
      kez.track('profile_voice_sample_played', { view, character_kind: kind, tab, ...result }),
    tipOpened(key: string) {
      if (read.current.has(key)) return;
      read.current.add(key);
      kez.track('profile_tooltip_opened', { key });
    },
  };
}
