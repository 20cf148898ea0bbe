import { expect, test } from 'vitest';
import { callGreetingNote, nextTimeGreeting } from './nextTime';

test('the greeting is about a saved plan, and treats it as a task only in its own game', () => {
  const plan = 'finish the\n "big" roof';
  expect(nextTimeGreeting(plan)).toContain(`next time: "finish the 'big' roof". Make it the main`);
  expect(nextTimeGreeting(plan, { notForGame: 'Minecraft' })).toContain('to do in Minecraft, so');
  expect(nextTimeGreeting(' ')).toContain('"Plan for next time"');
  expect(nextTimeGreeting(null)).toBe('');
});

test('a companion who joins a call greets everybody, and a called one knows the plan', () => {
  expect(callGreetingNote({ peers: ['Juk', 'Oru'], plan: 'x' })).toContain('and Juk and Oru.');
  expect(callGreetingNote({ plan: 'try the roof' })).toContain('next time: "try the roof"');
  expect(callGreetingNote({})).toContain('"Plan for next time"');
  expect(callGreetingNote({ plan: null })).not.toContain('next time');
});
