import { expect, test } from 'vitest';
import { UserConfigSchema } from '#shared/config';
import { preferencesIn, useUiStore } from './uiStore';

test('the greeting goes with the first step away from home, and stays gone', () => {
  const { navigate, setHomeTab, openModal } = useUiStore.getState();
  const dismissed = () => useUiStore.getState().homeGreetingDismissed;
  openModal({ kind: 'games-picker', characterId: 'a' });
  navigate({ kind: 'home' });
  setHomeTab('home');
  expect(useUiStore.getState().modal).toBeNull();
  expect(dismissed()).toBe(false);
  setHomeTab('world');
  expect(dismissed()).toBe(true);
  navigate({ kind: 'home' });
  expect(dismissed()).toBe(true);
});

test('preferences that were never chosen have their usual values', () => {
  const config = UserConfigSchema.parse({ call_overlay_enabled: true });
  expect(preferencesIn(config)).toMatchObject({
    themeMode: 'system',
    analyticsOptOut: false,
    convoStartersEnabled: true,
    avatarMode: 'activity',
    backgroundOpacity: 0.5,
  });
});
