import { expect, test } from 'vitest';
import { DYNAMICS, type Dynamic } from './dynamics';
import {
  castSheet,
  mulberry32,
  type Rolled,
  rollFields,
  rollVoice,
  sheetOf,
  VOICES,
} from './index';
import { ageless } from './works/ageless';

const dynamics = Object.keys(DYNAMICS) as Dynamic[];
const genders = ['female', 'male', 'other'] as const;
const some = (count: number): Rolled[] =>
  Array.from({ length: count }, (_, i) =>
    rollFields({
      gender: genders[i % 3] ?? 'other',
      dynamic: dynamics[i % 5] ?? 'caretaker',
      rng: mulberry32(i),
    }),
  );

const aHundred = () => some(100);
const aThousand = () => some(1000);

test('a hundred people have different lives, with complete texts that fit their card', () => {
  const people = aHundred();
  expect(new Set(people.map(({ card_line }) => card_line)).size).toBe(100);
  expect(JSON.stringify(people)).not.toMatch(/[{]\w+ ?\w*}|undefined|\[object/);
  for (const { name, card_line, backstory } of people) {
    expect(`${name}, ${card_line}.`.length, card_line).toBeLessThanOrEqual(120);
    // A companion's persona uses only this much of the backstory.
    expect(backstory.length, backstory).toBeLessThanOrEqual(600);
    expect(backstory.split(/[.!?]+(?=\s|$)/).length - 1, backstory).toBeLessThanOrEqual(4);
  }
});

test('a new person never gets a life that is taken', () => {
  const userProfile = { companion_age_range: 'timeless' } as const;
  const wish = { gender: 'male', dynamic: 'caretaker', userProfile } as const;
  const lives = new Set<string>();
  while (lives.size < ageless.length) lives.add(rollFields(wish).life);
  for (const free of lives) {
    const takenLives = [...lives].filter((life) => life !== free);
    expect(rollFields({ ...wish, takenLives }).life).toBe(free);
  }
  expect(rollFields({ ...wish, takenLives: [...lives] }).life).toBeTruthy();
});

test('everybody is of age, machines too', () => {
  const ages = [...aThousand().map(({ age }) => age), ...ageless.map(({ years }) => years)];
  expect(Math.min(...ages)).toBeGreaterThanOrEqual(18);
});

test('the description of a person never contradicts itself', () => {
  for (const { age, background, appearance, image_prompt, voice } of aThousand()) {
    const { hair, accessories, outfit, distinguishing_features: marks } = appearance;
    const text = JSON.stringify([appearance, image_prompt]);
    const worn = [...accessories, outfit].filter((thing) => /glasses/.test(thing));
    expect(worn.length, text).toBeLessThanOrEqual(1);
    if (/into the glasses/.test(text)) expect(worn, text).toHaveLength(1);
    if (/grey temples|white streak/.test(text)) expect(hair).not.toMatch(/grey|silver|white/);
    if (/the chin/.test(text)) expect(marks).not.toContain('a full beard');
    if (background === 'beastkin') expect(text).not.toMatch(/ring in one ear|ears that stick/);
    if (age < 30) expect(voice.age).not.toBe('elder');
  }
});

test('the description of a portrait has the kind of being, and only visible features', () => {
  const people = aThousand();
  for (const { image_prompt, background, species_detail } of people) {
    if (background !== 'human') expect(image_prompt).toContain(species_detail);
    const [person] = image_prompt.split(', wearing');
    expect(person).not.toMatch(/always warm|limp|goose|cake|that looks like|that won't/);
  }
  expect(new Set(people.map(({ background }) => background)).size).toBeGreaterThan(4);
});

test('each life fits at least one town', () => {
  for (const age of ['young-adult', 'adult', 'mature', 'elder', 'timeless'] as const) {
    for (let i = 0; i < 150; i++) {
      const userProfile = { companion_age_range: age };
      expect(rollFields({ gender: 'other', dynamic: 'challenger', userProfile }).name).toBeTruthy();
    }
  }
});

test('a new person has the requested age, and an unused name and voice', () => {
  const taken = VOICES.filter(({ label }) => label !== 'Oxley').map(({ id }) => id);
  const wish = { gender: 'female', dynamic: 'caretaker' } as const;
  const elder = rollFields({
    ...wish,
    userProfile: { companion_age_range: 'elder' },
    takenVoiceIds: taken,
  });
  expect(elder.age).toBeGreaterThan(60);
  expect(elder.voice.label).toBe('Oxley');
  const names = aHundred().map(({ name }) => name.toUpperCase());
  for (let i = 0; i < 100; i++) {
    const { name } = rollFields({ ...wish, avoidNames: names.slice(0, 20) });
    expect(names.slice(0, 20)).not.toContain(name.toUpperCase());
  }
});

test('the voice depends only on the person and the seed', () => {
  expect(VOICES).toHaveLength(47);
  const speaker = { gender: 'male', age: 70, background: 'human', personality_seeds: [] } as const;
  const roll = (seed: number) => rollVoice(speaker, { rng: mulberry32(seed) });
  expect(roll(7)).toBe(roll(7));
  const voices = Array.from({ length: 200 }, (_, seed) => roll(seed));
  expect(voices.every(({ gender, roll }) => gender === 'male' && roll !== false)).toBe(true);
  const robot = rollVoice({ ...speaker, background: 'robot' }, { rng: () => 0.5 });
  expect(robot.label).toBe('Vector');
});

test('a model keeps the rolled facts, and is told what was wrong with its first answer', async () => {
  const requests: string[] = [];
  const { sheet } = await castSheet({
    gender: 'male',
    dynamic: 'challenger',
    llm: async ({ user }) => {
      requests.push(user);
      if (requests.length === 1) return 'Sure! Here he is.';
      const written = { ...JSON.parse(user.slice(0, user.lastIndexOf('}') + 1)), name: 'Bob' };
      return `\`\`\`json\n${JSON.stringify({ ...written, backstory: 'Born at sea.' })}\n\`\`\``;
    },
  });
  expect(requests[1]).toContain('not valid JSON');
  expect(sheet.backstory).toBe('Born at sea.');
  expect(sheet.name).not.toBe('Bob');
  expect(VOICES.map(({ id }) => id)).toContain(sheet.voice_id);
});

test('after unusable answers a person stays as rolled, and an error is reported', async () => {
  const wish = { gender: 'female', dynamic: 'protege' } as const;
  const { sheet } = await castSheet({ ...wish, llm: async () => '{}' });
  expect(sheet.card_line).toBeTruthy();
  const down = castSheet({ ...wish, llm: () => Promise.reject(new Error('fetch failed')) });
  await expect(down).rejects.toThrow('fetch failed');
  expect(sheetOf(rollFields(wish)).voice_id).toHaveLength(20);
});
