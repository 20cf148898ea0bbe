import { expect, test } from 'vitest';
import { smelt } from './smelt';

test('more than a furnace holds is smelted in several batches', async () => {
  const slots: (number | undefined)[] = [];
  const put = (slot: number) => async (_type: number, _metadata: null, count: number) => {
    if (count > 64) throw new Error('destination full');
    slots[slot] = count;
  };
  const take = (slot: number) => async () => void delete slots[slot];
  const look = (slot: number) => () => slots[slot] && { count: slots[slot] };
  const furnace = {
    putInput: put(0),
    putFuel: put(1),
    takeInput: take(0),
    takeFuel: take(1),
    takeOutput: take(0),
    inputItem: look(0),
    fuelItem: look(1),
    outputItem: look(0),
    close() {},
  };
  const hands = {
    bag: { count: () => 200 },
    self: {
      bot: {
        currentWindow: furnace,
        openFurnace: async () => furnace,
        on: (_event: string, answer: (...blocks: unknown[]) => void) =>
          setImmediate(answer, null, { position: { equals: () => true } }),
        off() {},
        registry: { itemsByName: {} },
      },
      claims: { isHers: () => false },
      kept: {},
      legs: { untilFree: async () => {} },
    },
  };
  const stations = { goTo: async () => ({}) };
  type Args = Parameters<typeof smelt>;
  for (const fuel of ['coal', 'stick']) {
    const wish = { item: 'stone', count: 100, of: 'cobblestone', fuel };
    const { signal } = new AbortController();
    await smelt(wish, hands as unknown as Args[1], stations as unknown as Args[2], signal);
  }
  expect(slots.filter(Boolean)).toEqual([]);
});
