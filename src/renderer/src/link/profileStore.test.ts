import { expect, test, vi } from 'vitest';
import { inProfile, onProfileEnd, profileStore } from './profileStore';
import { testKez } from './testKez';

vi.mock('./kez', () => import('./testKez'));
const kez = testKez({});
const openAnother = () => kez.push('onScopeChanged', { scope: 'b', reason: 'switch' });

test('closing a profile runs its cleanups, and the next one starts with empty stores', () => {
  const games = profileStore<{ live: string[] }>({ live: [] });
  onProfileEnd(() => games.setState({ live: [] }));
  const drafts = profileStore({ text: '' });
  games.setState({ live: ['chess'] });
  drafts.setState({ text: 'hi' });
  kez.push('onScopeEnding');
  expect(games.getState().live).toEqual([]);
  expect(drafts.getState().text).toBe('hi');
  openAnother();
  expect(drafts.getState().text).toBe('');
});

test('if one cleanup fails when a profile closes, the others still run', () => {
  const end = vi.fn();
  vi.spyOn(console, 'error').mockReturnValueOnce();
  onProfileEnd(() => JSON.parse(''));
  onProfileEnd(end);
  kez.push('onScopeEnding');
  expect(end).toHaveBeenCalledOnce();
});

test('an answer for a closed profile is ignored', async () => {
  const taken: string[] = [];
  const take = (answer: string) => taken.push(answer);
  const [old, failed] = [Promise.resolve('old'), Promise.reject(new Error('old'))];
  inProfile(old).then(take);
  inProfile<string>(failed).catch(({ message }) => take(message));
  openAnother();
  await inProfile(Promise.resolve('new')).then(take);
  expect(taken).toEqual(['new']);
});
