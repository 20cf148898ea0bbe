/*
 * Tests the settings store on real files in a fresh profile folder. Most tests put a file there,
 * load, change or reset the settings through the store, and then compare the result with the disk
 * and with the reported repairs. The file functions are spied on, so that a test can check that
 * none was called, or make some of them fail.
 */
import * as fs from 'node:fs/promises';
import { join } from 'node:path';
import { safeStorage } from 'electron';
import { beforeEach, expect, test, vi } from 'vitest';
import type { UserConfig } from '#shared/config';
import { freshUserData } from '../profile/freshUserData';
import { paths } from '../profile/paths';
import { fileTroubles } from '../storage/troubles';
import { DEFAULT_CONFIG } from './format';
import { configRecoveries, onConfigRecovered } from './recoveries';
import {
  loadConfig,
  onConfigChanged,
  resetConfigKeepingIdentity,
  saveConfig,
  updateConfig,
} from './store';

// With `spy`, the functions still do their real work until a test replaces them.
vi.mock('node:fs/promises', { spy: true });

freshUserData();
beforeEach(async () => {
  // Removes the failures that an earlier test set up, before the folder is made with the same
  // functions.
  vi.resetAllMocks();
  await fs.mkdir(paths.profileRoot(), { recursive: true });
});

const put = (text: string, name = 'config.json') =>
  fs.writeFile(join(paths.profileRoot(), name), text);
const onDisk = (name = 'config.json') => fs.readFile(join(paths.profileRoot(), name), 'utf8');
const parsed = async (name?: string) => JSON.parse(await onDisk(name));
const files = async (prefix = '') =>
  (await fs.readdir(paths.profileRoot())).filter((name) => name.startsWith(prefix)).sort();
const set = (changes: Partial<UserConfig>) => updateConfig((config) => ({ ...config, ...changes }));
/**
 * The log of repairs is shared by all tests of this run, so keep those of this profile's file. The
 * time is dropped because it differs in each run.
 */
const recoveries = () =>
  configRecoveries()
    .filter(({ file }) => file === paths.configPath())
    .map(({ file: _, at: __, ...what }) => what);

test('a profile without settings has the defaults, and gets no file', async () => {
  expect(await loadConfig()).toEqual(DEFAULT_CONFIG);
  expect(await files()).toEqual([]);
  expect(recoveries()).toEqual([]);
});

test('a thousand simultaneous updates all apply, one after another', async () => {
  const totals = await Promise.all(
    Array.from({ length: 1000 }, async (_, i) => {
      const add = (config: UserConfig) => {
        // This refuses 100 of the 1000 changes, which leaves a total of 900.
        if (i % 10 === 7) throw new Error('not this one');
        return { ...config, total_playtime_ms: config.total_playtime_ms + 1 };
      };
      return updateConfig(add).then(
        (written) => written.total_playtime_ms,
        () => 'refused',
      );
    }),
  );
  // Call 6 makes the total 7, call 7 is refused, and call 8 continues from 7 and gets 8. A refused
  // change must not disturb its neighbours in the same batch.
  expect(totals.slice(5, 10)).toEqual([6, 7, 'refused', 8, 9]);
  expect((await parsed()).total_playtime_ms).toBe(900);
  expect((await loadConfig()).total_playtime_ms).toBe(900);
});

test('unchanged settings are read from memory, and callers can’t modify them', async () => {
  await set({ provider_config: { openai: { model: 'x' } } });
  // The change before dropped the cached settings, so this load reads the file and caches it. The
  // next load must then do without any file function.
  const config = await loadConfig();
  vi.clearAllMocks();
  config.provider_config.openai = 'scribbled on';
  expect((await loadConfig()).provider_config).toEqual({ openai: { model: 'x' } });
  for (const call of Object.values(fs)) {
    if (vi.isMockFunction(call)) expect(call).not.toHaveBeenCalled();
  }
});

test('a change starts from the file, keeps a backup, and writes only if something changed', async () => {
  await set({ preferred_name: 'Ann' });
  const first = await onDisk();
  await set({ preferred_name: 'Bea' });
  expect(await onDisk('config.json.bak')).toBe(first);
  // Equal settings give the same text, so nothing is written. Otherwise the backup would now hold
  // Bea instead of the text before her.
  await saveConfig(await loadConfig());
  expect(await onDisk('config.json.bak')).toBe(first);

  // The cache still holds Bea here. The change must read the file again, or it would overwrite
  // this edit.
  await put('{ "preferred_name": "by hand", "later_idea": 1 }');
  await set({ theme_mode: 'ice' });
  expect(await parsed()).toMatchObject({
    preferred_name: 'by hand',
    later_idea: 1,
    theme_mode: 'ice',
  });
  await expect(set({ total_playtime_ms: -1 })).rejects.toThrow();
  await expect(saveConfig({ ...DEFAULT_CONFIG, total_playtime_ms: -1 })).rejects.toThrow();
  expect((await loadConfig()).preferred_name).toBe('by hand');
});

test('listeners are notified only of changes to their own settings', async () => {
  const heard: string[] = [];
  const stop = onConfigChanged(['theme_mode'], ({ theme_mode }) => heard.push(theme_mode));
  await set({ theme_mode: 'ice' });
  // This notifies too, but `theme_mode` is equal before and after, so the listener isn't called.
  await set({ call_captions: true });
  const withMint = (config: UserConfig) => ({ ...config, theme_mode: 'mint' }) as const;
  await updateConfig(withMint, { scope: '0f8fad5b-d9cb-469f-a165-70867728950e' });
  await resetConfigKeepingIdentity();
  stop();
  await set({ theme_mode: 'acorn' });
  // The mint theme belonged to another profile, and acorn came after `stop`. The reset is heard as
  // `system`, because the theme isn't among the kept keys.
  expect(heard).toEqual(['ice', 'system']);
});

const whole = '{ "preferred_name": "Ann" }';
test.each([
  { from: 'the backup', copies: { 'config.json.bak': whole }, kind: 'restored_backup' },
  {
    from: 'an older copy',
    copies: { 'config.corrupt-2020.json': whole, 'config.json.bak': '[]' },
    kind: 'restored_quarantine',
  },
])('a damaged or lost file comes back from $from', async ({ copies, kind }) => {
  // Valid JSON that isn't an object, an empty file and a missing file must all lead to a repair.
  for (const damaged of ['[]', '', undefined]) {
    for (const [name, text] of Object.entries(copies)) await put(text, name);
    if (damaged === undefined) await fs.rm(paths.configPath());
    else await put(damaged);
    // A change always reads the file, even if its content is cached.
    await updateConfig((config) => config);
    expect((await loadConfig()).preferred_name).toBe('Ann');
    expect(recoveries().at(-1)).toEqual({ kind });
  }
  // Both damaged texts were moved aside, and the names sort by time. The missing file left nothing
  // to keep, so there are two copies from three rounds.
  expect(await Promise.all((await files('config.corrupt-2')).slice(-2).map(onDisk))).toEqual([
    '[]',
    '',
  ]);
});

test('a truncated file without copies keeps its readable settings, and is reported', async () => {
  const heard: unknown[] = [];
  const stop = onConfigRecovered(
    ({ file, kind }) => file === paths.configPath() && heard.push(kind),
  );
  // The damage starts within the value of `call_captions`, which therefore gets its default. The
  // settings before it are kept in full, and the name is found although it stands behind the
  // damage.
  await put(
    '{ "theme_mode": "ice", "later_idea": 1, "call_captions": tr\0\0 "preferred_name": "Ann", "total_pl',
  );
  expect(await loadConfig()).toMatchObject({
    theme_mode: 'ice',
    preferred_name: 'Ann',
    call_captions: false,
  });
  expect(await parsed()).toMatchObject({ theme_mode: 'ice', later_idea: 1, schema_version: 1 });
  expect(recoveries()).toEqual([{ kind: 'reset_defaults', keptIdentity: true }]);
  // A new listener also gets the earlier repairs of this run, which is why it filters by file.
  expect(heard).toEqual(['reset_defaults']);
  stop();
});

test('of several damaged texts, the newest valid value counts', async () => {
  // The null is invalid and is dropped before the texts are merged, so Ann comes from the older
  // backup. Both themes are valid, and there the newer text wins.
  await put('{ "preferred_name": null, "theme_mode": "ice", oops');
  await put('{ "preferred_name": "Ann", "theme_mode": "mint", oops', 'config.json.bak');
  expect(await loadConfig()).toMatchObject({ preferred_name: 'Ann', theme_mode: 'ice' });
});

test('a truncated file without a user keeps its settings, and reports a lost identity', async () => {
  await put('{ "theme_mode": "ice", "call_capt');
  expect((await loadConfig()).theme_mode).toBe('ice');
  expect(recoveries()).toEqual([{ kind: 'reset_defaults', keptIdentity: false }]);
});

test('an invalid value is reported once, and a repair by hand is noticed at once', async () => {
  await put('{ "theme_mode": "plaid", "preferred_name": "Ann" }');
  // Settings with an invalid value aren't cached, so each of these loads reads the file and finds
  // the value again. The report is still made once for the same keys.
  for (let i = 0; i < 3; i++) expect((await loadConfig()).theme_mode).toBe('system');
  expect(recoveries()).toEqual([{ kind: 'salvaged', keys: ['theme_mode'] }]);
  await put('{ "theme_mode": "ice" }');
  expect((await loadConfig()).theme_mode).toBe('ice');
});

test('an unreadable file is kept: its copy is used, and a reset renames it', async () => {
  await set({ preferred_name: 'Ann', theme_mode: 'ice', web_search_api_key: 'sesame' });
  // This second change writes the backup, which holds the name and the theme from the first one.
  await set({ call_captions: true });
  await fs.rm(paths.configPath());
  // A folder in place of the file makes each read fail with EISDIR, although something exists at
  // that path.
  await fs.mkdir(paths.configPath());
  await expect(set({ theme_mode: 'mint' })).rejects.toThrow('EISDIR');
  expect(await loadConfig()).toMatchObject({ preferred_name: 'Ann', theme_mode: 'ice' });
  expect(fileTroubles()).toEqual([paths.configPath()]);
  expect((await fs.stat(paths.configPath())).isDirectory()).toBe(true);

  await resetConfigKeepingIdentity();
  // The backup never holds the key. It survives because a reset of an unreadable file leaves the
  // secret storage alone.
  const identity = { preferred_name: 'Ann', theme_mode: 'system', web_search_api_key: 'sesame' };
  expect(await loadConfig()).toMatchObject(identity);
  expect(fileTroubles()).toEqual([]);
  expect(await files('config.before-reset-')).toHaveLength(1);
});

const refused = async () => {
  throw Object.assign(new Error('refused'), { code: 'EPERM' });
};

test('a damaged file that cannot be moved aside is copied before the repair', async () => {
  await put('{ "preferred_name": "Ann", "web_search_api_key": "sesame", oops');
  // The real function is needed here, as the spied one would call this replacement again without
  // end.
  const { rename } = await vi.importActual<typeof fs>('node:fs/promises');
  vi.mocked(fs.rename).mockImplementation((from, to) =>
    from === paths.configPath() ? refused() : rename(from, to),
  );
  expect((await loadConfig()).preferred_name).toBe('Ann');
  const [copy] = await files('config.corrupt-');
  // The copy keeps the damaged text as it was, except for the key, which must not stay behind in
  // plain text.
  expect(await onDisk(copy)).toBe('{ "preferred_name": "Ann", oops');
  expect((await parsed()).preferred_name).toBe('Ann');
});

test('if nothing can be written, settings stay in memory, and the damaged file stays', async () => {
  await put('{ "preferred_name": "Ann", oops');
  vi.mocked(fs.writeFile).mockImplementation(refused);
  vi.mocked(fs.rename).mockImplementation(refused);
  expect((await loadConfig()).preferred_name).toBe('Ann');
  // This resolves although the disk refuses the write: while repaired settings are held in memory,
  // a failed write updates them there instead of rejecting.
  await set({ theme_mode: 'ice' });
  expect(await loadConfig()).toMatchObject({ preferred_name: 'Ann', theme_mode: 'ice' });
  expect(await onDisk()).toBe('{ "preferred_name": "Ann", oops');
  // Later reads return the held settings and don't repair again, so there is no second report.
  expect(recoveries()).toHaveLength(1);

  vi.mocked(fs.writeFile).mockReset();
  vi.mocked(fs.rename).mockReset();
  // The first change that can write moves the damaged file aside and saves the held settings along
  // with its own.
  await set({ call_captions: true });
  expect(await parsed()).toMatchObject({
    preferred_name: 'Ann',
    theme_mode: 'ice',
    call_captions: true,
  });
  const [copy] = await files('config.corrupt-');
  expect(await onDisk(copy)).toBe('{ "preferred_name": "Ann", oops');
});

test('the web search key is stored only in the secret storage', async () => {
  await put('{ "web_search_api_key": "of an older build", "preferred_name": "Ann" }');
  expect((await loadConfig()).web_search_api_key).toBe('of an older build');
  await set({ theme_mode: 'ice' });
  expect((await loadConfig()).web_search_api_key).toBe('of an older build');

  await set({ web_search_api_key: 'sesame' });
  expect((await loadConfig()).web_search_api_key).toBe('sesame');
  await resetConfigKeepingIdentity();
  expect((await loadConfig()).web_search_api_key).toBeUndefined();
  await set({ web_search_api_key: 'sesame' });
  await set({ web_search_api_key: '' });
  expect((await loadConfig()).web_search_api_key).toBeUndefined();
  // This covers the backup, the copies from both kinds of moves and the stored key itself, none of
  // which may show a key in plain text.
  for (const name of await files()) expect(await onDisk(name)).not.toMatch(/older build|sesame/);
});

test('a save that fails leaves the web search key as it was', async () => {
  await set({ web_search_api_key: 'sesame' });
  vi.mocked(fs.rename).mockImplementation(async (from, to) => {
    // Just the replacement of the settings file fails. The new key is stored before that, so the
    // failed save has to put the old one back.
    if (to === paths.configPath()) return refused();
    const { rename } = await vi.importActual<typeof fs>('node:fs/promises');
    return rename(from, to);
  });
  await expect(set({ theme_mode: 'ice', web_search_api_key: 'new' })).rejects.toThrow('refused');
  expect(await loadConfig()).toMatchObject({ theme_mode: 'system', web_search_api_key: 'sesame' });
});

test('a web search key of another computer counts as missing, not as damaged', async () => {
  await set({ web_search_provider: 'brave', web_search_api_key: 'sesame' });
  await put('sealed elsewhere', 'web_search_key.bin');
  await set({ theme_mode: 'ice' });
  expect((await loadConfig()).web_search_api_key).toBeUndefined();
  expect(recoveries()).toEqual([]);
  vi.mocked(fs.readFile).mockClear();
  // A key that can't be unsealed is a settled result, so the settings are cached. Otherwise each
  // load would try again.
  await loadConfig();
  expect(fs.readFile).not.toHaveBeenCalled();
  expect(await onDisk('web_search_key.bin')).toBe('sealed elsewhere');
});

test('without a keychain a new key is refused, and an old one stays where it is', async () => {
  await put('{ "web_search_api_key": "of an older build" }');
  const available = vi.spyOn(safeStorage, 'isAsyncEncryptionAvailable').mockResolvedValue(false);
  await set({ theme_mode: 'ice' });
  expect((await loadConfig()).web_search_api_key).toBe('of an older build');
  // The key exists nowhere else while the keychain is missing, so the rewrite must keep it in the
  // file. The backup leaves it out all the same.
  expect(await onDisk()).toContain('older build');
  expect(await onDisk('config.json.bak')).not.toContain('older build');
  // Both calls are made before either is awaited, so they can share one write. The refused key
  // must reject the first and let the second through.
  const both = [set({ web_search_api_key: 'sesame' }), set({ call_captions: true })] as const;
  await expect(both[0]).rejects.toThrow('KEYCHAIN_UNAVAILABLE');
  expect((await both[1]).call_captions).toBe(true);

  available.mockResolvedValue(true);
  // With the keychain back, the next change moves the key from the file into the secret storage.
  await set({ theme_mode: 'mint' });
  expect(await onDisk()).not.toContain('older build');
  available.mockResolvedValue(false);
  await set({ theme_mode: 'acorn' });
  expect((await loadConfig()).web_search_api_key).toBeUndefined();
  available.mockResolvedValue(true);
  // While the keychain was locked, the missing key wasn't cached as a final result, and the change
  // to acorn left the stored key alone. So this load finds it again.
  expect((await loadConfig()).web_search_api_key).toBe('of an older build');
});

test('a reset keeps the user’s identity and a copy of the old file', async () => {
  await put(
    '{ "preferred_name": "Ann", "theme_mode": "ice", "later_idea": 1, "schema_version": 7 }',
  );
  // The calls apply in this order although none is awaited: the copy shows mint from before the
  // reset, and the captions are set after it. If the third call joined the first one's batch, the
  // reset would undo it.
  await Promise.all([
    set({ theme_mode: 'mint' }),
    resetConfigKeepingIdentity(),
    set({ call_captions: true }),
  ]);
  expect(await parsed()).toMatchObject({
    preferred_name: 'Ann',
    theme_mode: 'system',
    schema_version: 1,
    call_captions: true,
  });
  expect(await parsed()).not.toHaveProperty('later_idea');
  const [copy] = await files('config.before-reset-');
  expect(await parsed(copy)).toMatchObject({ theme_mode: 'mint', schema_version: 7 });
  for (let i = 0; i < 4; i++) await resetConfigKeepingIdentity();
  // Five resets have run by now, and the three newest copies are enough to keep.
  expect(await files('config.before-reset-')).toHaveLength(3);
});
