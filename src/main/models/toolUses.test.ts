import { expect, test } from 'vitest';
import { readInput } from './toolUses';

const POINT = { type: 'object', properties: { x: { type: 'number' }, y: { type: 'number' } } };
const SCHEMA = {
  type: 'object',
  properties: {
    allowed: { type: 'boolean' },
    count: { type: 'integer' },
    text: { type: 'string' },
    points: { type: 'array', items: POINT },
    layers: { type: 'array', items: { type: 'array', items: { type: 'string' } } },
  },
};
const points = [
  { x: 10, y: 10 },
  { x: 20, y: 5.5 },
];

test.each([
  [{ allowed: 'true' }, { allowed: true }],
  [{ allowed: 'False' }, { allowed: false }],
  [{ allowed: 'Yes' }, { allowed: true }],
  [{ allowed: 1 }, { allowed: true }],
  [{ allowed: 'if they ask' }, { allowed: 'if they ask' }],
  [{ count: '12' }, { count: 12 }],
  [{ count: '12 logs' }, { count: '12 logs' }],
  [
    { text: '12', other: 'true' },
    { text: '12', other: 'true' },
  ],
  [{ points: JSON.stringify(points) }, { points }],
  [{ points: points.map(({ x, y }) => [x, y]) }, { points }],
  [{ points: { x: 10, y: 10 } }, { points: [{ x: 10, y: 10 }] }],
  [{ points: '[["10","10"],["20","5.5"]]' }, { points }],
  [{ layers: "[['WW'], ['W ']]" }, { layers: [['WW'], ['W ']] }],
  [{ layers: ['["WW"]'] }, { layers: [['WW']] }],
])('%j is read as %j', (input, read) => {
  expect(readInput(input, SCHEMA)).toEqual(read);
});
