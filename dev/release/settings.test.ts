import { expect, test } from 'vitest';
import { findProblems } from './settings';

const COMPLETE = {
  KEZ_UPDATE_SECRET: 'key',
  KEZ_BUILD_API_URL: 'https://api.example',
  KEZ_BUILD_SITE_URL: 'https://example',
  KEZ_BUILD_MIRROR_URL: 'https://downloads.example/kez',
};

test.each<[string, NodeJS.ProcessEnv, RegExp[]]>([
  ['all required settings', {}, []],
  ['no hosted service', { KEZ_BUILD_API_URL: '' }, [/^KEZ_BUILD_API_URL is not set/]],
  ['an address that ends in a slash', { KEZ_BUILD_API_URL: 'https://api.example/' }, [/slash/]],
  ['an address without https', { KEZ_BUILD_SITE_URL: 'http://a.example' }, [/https/]],
  ['a signing command without a publisher', { KEZ_SIGN_COMMAND: 'sign' }, [/KEZ_BUILD_PUBLISHER/]],
  ['only a trial’s key', { KEZ_UPDATE_SECRET: undefined }, [/^KEZ_UPDATE_SECRET/]],
])('finds the problems of a release for Windows with %s', (_name, changes, problems) => {
  const found = findProblems({ ...COMPLETE, ...changes }, [{ platform: 'win32', arch: 'x64' }]);
  expect(found).toEqual(problems.map((problem) => expect.stringMatching(problem)));
});
