import { expect, test } from 'vitest';
import { personFactsOf } from './personFacts';

test.each([
  ['Bert is a 70-year-old man who mends clocks.', 'male', 70],
  ['A grumpy tomcat.', null, null],
  ['An elf woman, 300 years old', 'female', null],
  ['Oma Trudi ist 81, Witwe. Sie backt.', null, 81],
  ['Likes tea. Her father was a sailor of 60 years.', null, null],
  ['她今年二十岁，是个女孩', 'female', null],
  ['一位70岁的老爷爷', 'male', 70],
  ['81歳のおばあさん。', 'female', 81],
  ['Бабушка, 81 год, печёт пироги', 'female', 81],
  ['Uma avó de 81 anos', 'female', 81],
  ['Un abuelo de 81 años', 'male', 81],
  ['Una nonna di 81 anni', 'female', 81],
  ['Name: Ada\nAge: 34\nGender: female', 'female', 34],
  ['Mrs. Potts, 70, makes tea', 'female', 70],
  ['A grandfather who fishes', 'male', 75],
  ['An old woman with 12 cats', 'female', 75],
  ['一位老太太', 'female', 75],
  ['村里的老婆婆', 'female', 75],
  ['爱下棋的老头', 'male', 75],
  ['お婆さん', 'female', 75],
  ['お爺さん', 'male', 75],
  ['Una anciana que teje', 'female', 75],
  ['Um velhinho que pesca', 'male', 75],
  ['Una vecchietta allegra', 'female', 75],
  ['A 7-year-old girl', 'female', 7],
  ['女の子、7歳', 'female', 7],
  // Words about others, and numbers that are no age
  ['A sailor who misses his wife and his 6-year-old daughter', 'male', null],
  ["The king's daughter, who ran away", 'female', null],
  ['A 5-year-old golden retriever', null, null],
  ['Unit 7, a robot', null, null],
  ['Siempre he sido panadera, desde hace 5 años', null, null],
  ['Уже 20 лет работает врачом', null, null],
  ['喜欢弹吉他的女孩', 'female', null],
  ['他の人が苦手な女の子、１７歳', 'female', 17],
])('from "%s", gender %s and age %s are known', (source, gender, age) => {
  expect(personFactsOf({ source, expanded: '' })).toEqual({ gender, age });
});

test('the beginning of an expanded persona counts before the user’s words', () => {
  const expanded = '# CORE\nOma Trudi, female, 81. A widow.\n# VOICE\nHe, man.';
  expect(personFactsOf({ source: 'Oma Trudi ist alt.', expanded })).toEqual({
    gender: 'female',
    age: 81,
  });
});
