import { useEffect, useRef } from 'react';
import { kez } from '../link/kez';
import type { ProfileTab } from '../stores/places';
import { isOwn, type ProfileKind } from './access';
import type { VoiceSample } from './profile';

/** The screen that opened a companion's page. */
export type Entrance = 'library' | 'chat' | 'world';

interface ProfileEventsOptions {
  id: string;
  kind: ProfileKind;
  tab: ProfileTab;
  from: Entrance;
  inLibrary: boolean;
}

/** Tracks the visited page and tabs. Returns functions that track the user's actions there. */
export function useProfileEvents({ id, kind, tab, from, inLibrary }: ProfileEventsOptions) {
  const view = isOwn(kind) ? 'owner' : 'foreign';
  const trackedTips = useRef(new Set<string>());

  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each companion
  useEffect(() => {
    const event = { view, character_kind: kind, entry: from, in_library: inLibrary };
    kez.track('profile_viewed', event);
  }, [id]);
  useEffect(() => {
    kez.track('profile_tab_viewed', { tab, view, character_kind: kind });
  }, [tab, view, kind]);

  return {
    trackAction: (action: string) =>
      kez.track('profile_action_clicked', { action, tab, character_kind: kind }),
    trackButton: (cta: 'chat' | 'play' | 'invite') =>
      kez.track('profile_cta_clicked', { cta, view, character_kind: kind, entry: from }),
    trackSample: (result: VoiceSample) =>
      kez.track('profile_voice_sample_played', { view, character_kind: kind, tab, ...result }),
    trackTip(key: string) {
      if (trackedTips.current.has(key)) return;
      trackedTips.current.add(key);
      kez.track('profile_tooltip_opened', { key });
    },
  };
}
