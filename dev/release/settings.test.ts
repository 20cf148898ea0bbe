import { expect, test } from 'vitest';
import { findProblems } from './settings';

const COMPLETE = {
  KEZ_UPDATE_SECRET: 'key',
  KEZ_BUILD_API_URL: 'https://api.example',
  KEZ_BUILD_SITE_URL: 'https://example',
  KEZ_BUILD_MIRROR_URL: 'https://downloads.example/kez',
};

test.each<[string, NodeJS.ProcessEnv, RegExp[]]>([
  ['all that it needs', {}, []],
  ['no service', { KEZ_BUILD_API_URL: '' }, [/^KEZ_BUILD_API_URL is not set/]],
  ['an address with a slash', { KEZ_BUILD_API_URL: 'https://api.example/' }, [/slash/]],
  ['an address that anybody can listen to', { KEZ_BUILD_SITE_URL: 'http://a.example' }, [/https/]],
  ['a certificate of nobody', { KEZ_SIGN_COMMAND: 'sign' }, [/KEZ_BUILD_PUBLISHER/]],
  ['a key for trials', { KEZ_UPDATE_SECRET: undefined }, [/^KEZ_UPDATE_SECRET/]],
])('a release for Windows with %s', (_name, changes, problems) => {
  const found = findProblems({ ...COMPLETE, ...changes }, [{ platform: 'win32', arch: 'x64' }]);
  expect(found).toEqual(problems.map((problem) => expect.stringMatching(problem)));
});
