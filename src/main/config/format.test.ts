import { expect, test } from 'vitest';
import { type UserConfig, UserConfigSchema } from '#shared/config';
import { parseObjectText } from '#shared/json';
import { DEFAULT_CONFIG, parseConfigLenient, serializeConfig } from './format';

const ann: UserConfig = {
  ...DEFAULT_CONFIG,
  preferred_name: 'Ann',
  theme_mode: 'ice',
  avatar_mode: 'always',
  provider_config: { openai: { model: 'x' } },
  total_playtime_ms: 5000,
};

test('an invalid value resets only its own key', () => {
  for (const key of UserConfigSchema.keyof().options) {
    const { [key]: _, ...others } = ann;
    const { config, salvaged } = parseConfigLenient({ ...others, [key]: [[]] });
    expect(config, key).toEqual(parseConfigLenient(others).config);
    // An unreadable version counts as missing.
    expect(salvaged).toEqual(key === 'schema_version' ? [] : [key]);
  }
});

test.each([
  { of: 'a file without a version', was: {}, version: 1 },
  { of: 'a bad version', was: { schema_version: 1.5 }, version: 1 },
  { of: 'a newer build', was: { schema_version: 2 }, version: 2 },
])('$of is written as version $version, and keeps unknown keys', ({ was, version }) => {
  const base = parseConfigLenient({ later_idea: [1], provider: 'sphinx', ...was });
  const write = (config: UserConfig) => parseObjectText(serializeConfig(config, base));

  const renamed = write({ ...base.config, preferred_name: 'Ann' });
  expect(renamed).toMatchObject({
    schema_version: version,
    later_idea: [1],
    preferred_name: 'Ann',
  });
  expect(renamed?.provider).toBe(version === 2 ? 'sphinx' : 'anthropic');
  expect(write({ ...base.config, provider: 'openai' })?.provider).toBe('openai');
});
