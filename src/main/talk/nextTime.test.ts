import { expect, test } from 'vitest';
import { callGreetingNote, nextTimeGreeting } from './nextTime';

test('a saved plan is what the greeting is about, and only as a task where it belongs', () => {
  const plan = 'finish the\n "big" roof';
  expect(nextTimeGreeting(plan)).toContain(`next time: "finish the 'big' roof". Make it the main`);
  expect(nextTimeGreeting(plan, { notForGame: 'Minecraft' })).toContain('to do in Minecraft, so');
  expect(nextTimeGreeting(' ')).toContain('"Plan for next time"');
  expect(nextTimeGreeting(null)).toBe('');
});

test('who joins a call greets everybody, and who is called greets with the plan', () => {
  expect(callGreetingNote({ peers: ['Juk', 'Oru'], plan: 'x' })).toContain('and Juk and Oru.');
  expect(callGreetingNote({ plan: 'try the roof' })).toContain('next time: "try the roof"');
  expect(callGreetingNote({})).toContain('"Plan for next time"');
  expect(callGreetingNote({ plan: null })).not.toContain('next time');
});
