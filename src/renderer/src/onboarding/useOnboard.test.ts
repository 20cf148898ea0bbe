// @vitest-environment happy-dom
import { act, renderHook } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { UserConfigSchema } from '#shared/config';
import { FIRST_RUN_DRAFT } from '#shared/drafts';
import type { PageConfig } from '#shared/ipc/settings';
import { useGuide } from '../guide/useGuide';
import { testKez } from '../link/testKez';
import { useAuthStore } from '../stores/authStore';
import { useDataStore } from '../stores/dataStore';
import { draftOf, keepDraft } from '../stores/drafts';
import { useOnboard } from './useOnboard';

vi.mock('../link/kez', () => import('../link/testKez'));
vi.mock('../guide/useGuide', () => ({
  useGuide: vi.fn(() => ({ come: () => {}, leave: () => {} })),
}));

const options = { signin: false, onStartFresh() {}, onSkipIntroduction() {}, onComplete() {} };

beforeEach(() => {
  useAuthStore.setState({
    state: { kind: 'signed_in', user: { id: 'ana', createdAt: '' } } as never,
    tosAccepted: true,
  });
  useDataStore.setState({ scope: 'ana' });
});

test.each([
  { which: 'gets the answers of this start', isResumed: false },
  { which: 'keeps its preferences after answers of an earlier start', isResumed: true },
])('an existing account $which', async ({ isResumed }) => {
  const prefsSave = vi.fn(async () => {});
  testKez({
    getConfig: async () => UserConfigSchema.parse({ preferred_name: 'Ana' }) as PageConfig,
    keepDraft: async () => {},
    prefsSave,
  });
  const answers = { preferences: { art_style: 'anime' }, gender: 'other', skipsCreation: false };
  keepDraft(FIRST_RUN_DRAFT, isResumed ? { name: 'Robin', answers, line: 'skippedThird' } : null);
  const { result } = renderHook(() => useOnboard(options));
  act(() => result.current.walkOff('new'));
  await act(async () => vi.mocked(useGuide).mock.lastCall?.[0].onGone());
  expect(result.current.phase.kind).toBe('welcome-existing');
  expect(prefsSave).toHaveBeenCalledTimes(isResumed ? 0 : 1);
});

test('a new account doesn’t get the answers that were given in another one', async () => {
  testKez({
    getConfig: async () => UserConfigSchema.parse({}) as PageConfig,
    configProfileState: async () => ({ returning: false, preferredName: '' }),
    keepDraft: async () => {},
  });
  const answers = { preferences: {}, gender: 'other', skipsCreation: true };
  keepDraft(FIRST_RUN_DRAFT, { name: 'Robin', answers, line: 'skippedThird', account: 'sam' });
  const { result } = renderHook(() => useOnboard(options));
  act(() => result.current.say('skippedThird'));
  expect(draftOf(FIRST_RUN_DRAFT)).toMatchObject({ name: 'Robin', account: 'sam' });
  act(() => result.current.walkOff('new'));
  await act(async () => vi.mocked(useGuide).mock.lastCall?.[0].onGone());
  expect(result.current).toMatchObject({
    phase: { kind: 'no-account', id: 'notSetUp' },
    name: '',
    answers: { skipsCreation: false },
  });
});
