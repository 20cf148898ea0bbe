import { mkdir, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { beforeEach, expect, test, vi } from 'vitest';
import { saveCharacter } from '../../companions/characters';
import { testCompanion } from '../../companions/testCompanion';
import { freshUserData } from '../../profile/freshUserData';
import { notesIn, paths } from '../../profile/paths';
import { goalLine } from './goals';
import { consumeNextStep, readHomeNextStep, readOpenPlan, tagLatestPlan } from './ledger';

vi.mock('#shared/games/catalogue', async (original) => ({
  ...(await original<typeof import('#shared/games/catalogue')>()),
  isAvailable: (id: string) => id !== 'dontstarve',
}));

freshUserData();
const DAY = 24 * 60 * 60_000;
const now = Date.UTC(2026, 0, 10, 12);
let folder: string;

beforeEach(async () => {
  folder = paths.memoryDir((await saveCharacter(testCompanion())).id);
  await mkdir(folder, { recursive: true });
});

const dated = (text: string, ago = 0) => `- [${new Date(now - ago).toISOString()}] ${text}\n`;
const note = (text: string, ago?: number) => writeFile(notesIn(folder), dated(text, ago));

test('a plan for one game stays open until that game is played', async () => {
  await note('Plan for next time in Stardew Valley: water the crops');
  expect(await readOpenPlan(folder, { game: 'minecraft', now })).toBeNull();
  expect(await consumeNextStep(folder, { game: 'minecraft', now })).toBe(false);
  expect(await consumeNextStep(folder, { isChat: true, now })).toBe(false);
  const plan = { step: 'water the crops', game: 'stardew' };
  expect(await readOpenPlan(folder, { game: 'stardew', now })).toEqual(plan);
  expect(await readOpenPlan(folder, { now })).toEqual(plan);
  expect(await consumeNextStep(folder, { game: 'stardew', now })).toBe(true);
  expect(await readOpenPlan(folder, { now })).toBeNull();
});

test('a plan without a game can be taken up in any game', async () => {
  await note('Plan for next time: ask how the exam went');
  await tagLatestPlan(folder, { surface: 'chat' }, { character: 'Mira', players: [] }, now);
  expect(await readOpenPlan(folder, { game: 'minecraft', now })).toMatchObject({ game: null });
  expect(await consumeNextStep(folder, { game: 'minecraft', now })).toBe(true);
});

test('a plan that was written while the clock was wrong hides no later one', async () => {
  const wrong = dated('Plan for next time: from 2030', -1500 * DAY);
  await writeFile(notesIn(folder), `${wrong}${dated('Plan for next time: tea')}`);
  expect(await readOpenPlan(folder, { now })).toMatchObject({ step: 'tea' });
});

test('a meeting while the clock was wrong takes up no later plan', async () => {
  await note('Plan for next time: cake', -1500 * DAY);
  expect(await consumeNextStep(folder, { now: now + 1500 * DAY })).toBe(true);
  await note('Plan for next time: tea');
  expect(await readOpenPlan(folder, { now })).toMatchObject({ step: 'tea' });
  expect(await consumeNextStep(folder, { now })).toBe(true);
  expect(await readOpenPlan(folder, { now })).toBeNull();
});

test('without a plan, the home screen shows the companion’s goal in a playable game', async () => {
  await note('Plan for next time: tea', 8 * DAY);
  const goals = {
    'HEARTBEAT.md': dated('mine iron', 2 * DAY) + dated('build a wall. Done when: it stands', DAY),
    'HEARTBEAT.stardew.md': dated('feed the cow', 3 * DAY),
    'HEARTBEAT.dontstarve.md': dated('gather wood'),
  };
  for (const [name, text] of Object.entries(goals)) await writeFile(join(folder, name), text);
  expect(await readHomeNextStep(folder, 'her', now)).toEqual({
    characterId: 'her',
    source: 'goal',
    text: 'Build a wall',
    at: now - DAY,
    surface: 'game',
    game: 'minecraft',
  });
  expect(await readHomeNextStep(folder, 'her', now + 7 * DAY)).toBeNull();
});

test.each([
  ['(player task) for Alex: collect 64 sand. Done when: chest full', 'Collect 64 sand'],
  ['(player task) Sam asked me to: find a cat!', 'Find a cat'],
  ['Mine iron: need 10 ingots', 'Mine iron'],
  ['Go to: the mine', 'Go to: the mine'],
  ['finish when it rains', 'Finish when it rains'],
  ['(player task) 小明让我搭一座桥。完成条件：能走过去', '搭一座桥'],
  ['(player task) サムのために橋を作る。石で', '橋を作る'],
  ['(player task) Сэм попросил меня построить мост, готово, когда дойдём', 'Построить мост'],
  ['(player task) Sam pediu para fazer uma ponte, pronto quando der', 'Fazer uma ponte'],
  ['(player task) Sam me pidió que haga un puente; listo cuando esté', 'Haga un puente'],
  ['(player task) Sam mi ha chiesto di fare un ponte', 'Fare un ponte'],
])('the goal "%s" is shown as "%s"', (goal, line) => expect(goalLine(goal)).toBe(line));
