/*
 * Tests opening at login from the program's start down to the system's login item, which `System`
 * imitates. `start` binds a `LoginItem` to the fake and synchronises it with the JSON record; the
 * tests then compare the record, the reported state and the fake's items. The bound item and the
 * login launch are module state, so a test must call `start` before it changes the setting. The
 * tests also count on an empty profile, which `freshUserData` provides.
 */
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { app, type LoginItemSettings, type Settings } from 'electron';
import { describe, expect, test, vi } from 'vitest';
import { KEZLINK_HOST_OFF } from '#shared/entrance/hostStatus';
import type { OpenAtLoginState } from '#shared/ipc/presence';
import { setStatus } from '../kezlink/session/status';
import { freshUserData } from '../profile/freshUserData';
import { userDataRoot } from '../profile/scope';
import { isHiddenAtLogin, LOGIN_ARG, onceWindowShown } from '../run/atLogin';
import { capture } from '../telemetry/analytics';
import { handleSecondLaunch } from '../windows/reveal';
import { windowsLoginTarget } from './loginItem';
import {
  outlastsWindows,
  quitIfNothingToShow,
  startNextVersionHidden,
  startOpenAtLoginAtReady,
} from './loginLaunch';
import { openAtLoginState, setOpenAtLogin, unregisterOpenAtLoginForReset } from './setting';

// The real functions still run, but their calls are recorded, so a test can inspect what `capture`
// received.
vi.mock('../telemetry/analytics', { spy: true });
freshUserData();

/**
 * The space matters: a query without quotes would be cut to `C:\Users\Ann`, and the item would
 * seem to be off.
 */
const PROGRAM = 'C:\\Users\\Ann Lee\\Kez.exe';
const OLD_PROGRAM = 'C:\\Old\\Kez.exe';
const recordFile = () => join(userDataRoot(), 'open-at-login.json');
const record = () => JSON.parse(readFileSync(recordFile(), 'utf8'));

type Item = 'on' | 'off' | 'disabled';

/** A fake system with a login item for each program. A Mac has only one. */
class System {
  /**
   * An unpackaged program counts as unsupported, and `start` would bind no item.
   */
  readonly isPackaged = true;
  /**
   * Keyed by program path. A path without an entry was never set, which differs from "off" after a
   * removal.
   */
  readonly items: Record<string, Item>;
  /** The state of an item after it is turned on. */
  allows: Item = 'on';
  wasOpenedAtLogin = false;

  constructor(
    readonly platform: NodeJS.Platform,
    items: Item | Record<string, Item> = 'off',
  ) {
    this.items = typeof items === 'string' ? { [PROGRAM]: items } : items;
  }

  /**
   * A Mac's call has no `path`, so it falls back to `PROGRAM`.
   */
  setLoginItemSettings({ openAtLogin, path = PROGRAM }: Settings): void {
    this.items[path] = openAtLogin ? this.allows : 'off';
  }

  getLoginItemSettings({ path: query = `"${PROGRAM}"` } = {}): LoginItemSettings {
    // Without quotes, the path ends at its first space.
    const [, quoted, bare = ''] = /^"(.*)"$|^(\S*)/.exec(query) ?? [];
    // `quoted` is undefined when the query has no quotes; `bare` then holds the part before the
    // first space.
    const path = quoted ?? bare;
    const item = this.items[path] ?? 'off';
    // The name and the scope must be these, or `itemState` wouldn't find the item on Windows.
    const launchItem = { name: 'KezRazodAdad', path, args: [LOGIN_ARG], scope: 'user' as const };
    // One answer serves both systems: Windows is judged by `launchItems`, a Mac by `status`. On
    // Windows, a disabled item is still listed with `enabled: false`, while an item that is off
    // isn't listed at all.
    return {
      openAtLogin: item === 'on',
      wasOpenedAtLogin: this.wasOpenedAtLogin,
      status: { on: 'enabled', off: 'not-registered', disabled: 'requires-approval' }[
        item
      ] as LoginItemSettings['status'],
      executableWillLaunchAtLogin: item === 'on',
      launchItems: item === 'off' ? [] : [{ ...launchItem, enabled: item === 'on' }],
    };
  }

  start({ kezlinkSupported = true, args = [] as string[] } = {}): void {
    const { platform } = this;
    const run = { platform, execPath: PROGRAM, argv: [PROGRAM, ...args] };
    startOpenAtLoginAtReady({ kezlinkSupported }, this, run);
  }
}

const wanted = { open_at_login: true, registered: true };
const unwanted = { open_at_login: false, registered: false };
/**
 * The program no longer wants the item but still believes that it is registered.
 */
const gone = { open_at_login: false, registered: true };
/**
 * The result of following the user: the choice is now "off", but `registered` stays true because
 * the disabled item still exists.
 */
const followed = { open_at_login: false, registered: true, decided: true };
const registered_path = PROGRAM;
const waiting = { ...wanted, approval_pending: true };

// The columns after the platform are the record and the item before the start, then both after it.
// The same record with a missing item ends differently on each system: Windows gets the item
// again, since it may have vanished when the program moved, while on a Mac its absence counts as
// the user's choice. That holds only if the item was registered; one that was never made is
// created.
test.each<[string, NodeJS.Platform, object, Item, object, Item]>([
  ['exists as wanted', 'win32', wanted, 'on', wanted, 'on'],
  ['went missing', 'win32', wanted, 'off', { ...wanted, registered_path }, 'on'],
  ['was turned off by the user', 'win32', wanted, 'disabled', followed, 'disabled'],
  ['is no longer wanted', 'win32', unwanted, 'on', unwanted, 'off'],
  ['is gone', 'win32', { ...gone, registered_path: PROGRAM }, 'off', unwanted, 'off'],
  ['was removed by the user', 'darwin', wanted, 'off', { ...unwanted, decided: true }, 'off'],
  ['was never made', 'darwin', { ...wanted, registered: false }, 'off', wanted, 'on'],
  ['waits for approval', 'darwin', waiting, 'disabled', waiting, 'disabled'],
  ['was approved', 'darwin', waiting, 'on', wanted, 'on'],
  ["is the user's own", 'darwin', unwanted, 'on', unwanted, 'on'],
])(
  'a start synchronises the record with an item that %s (%s)',
  (_which, platform, before, item, after, itemAfter) => {
    writeFileSync(recordFile(), JSON.stringify(before));
    const system = new System(platform, item);
    system.start();
    expect([record(), system.items[PROGRAM]]).toEqual([after, itemAfter]);
  },
);

// The new path has no item, which alone would lead to creating one. The read of `registered_path`
// finds the old item disabled, so the start follows that choice instead.
test('after an update, an item that the user had turned off stays off', () => {
  writeFileSync(recordFile(), JSON.stringify({ ...wanted, registered_path: OLD_PROGRAM }));
  const system = new System('win32', { [OLD_PROGRAM]: 'disabled' });
  system.start();
  // Undefined, not "off": nothing was set for the new path.
  expect(system.items[PROGRAM]).toBeUndefined();
  expect(openAtLoginState()).toMatchObject({ enabled: false, decided: true });
});

test('after an update in the background, the program starts without a window, once', () => {
  const system = new System('win32');
  const version = vi.spyOn(app, 'getVersion').mockReturnValue('1.0.0');
  const isHidden = () => {
    system.start();
    return isHiddenAtLogin();
  };
  // Notes version 1.0.0 as the one to be replaced. The next start still finds 1.0.0, so it shows
  // its window, and it also deletes the note.
  startNextVersionHidden();
  // The update failed, and the user opens the old version.
  expect(isHidden()).toBe(false);
  startNextVersionHidden();
  version.mockReturnValue('1.0.1');
  // The first start finds a note from 1.0.0 while running 1.0.1 and stays hidden. It uses up the
  // note, so the second start is an ordinary one.
  expect([isHidden(), isHidden()]).toEqual([true, false]);
});

// If the unreadable record counted as empty, the item would look unwanted, and on Windows the
// start would turn it off.
test('a start leaves the item alone while its record cannot be read', () => {
  mkdirSync(recordFile());
  const system = new System('win32', 'on');
  expect(() => system.start()).toThrow();
  expect(system.items[PROGRAM]).toBe('on');
});

// The second column is the state that the system gives the item when it is turned on. "disabled"
// is a failure on Windows, but on a Mac it means that approval is pending, and the setting counts
// as enabled.
test.each<[NodeJS.Platform, Item, Partial<OpenAtLoginState>]>([
  ['win32', 'on', { enabled: true, needsApproval: false }],
  ['win32', 'disabled', { enabled: false, needsApproval: false }],
  ['darwin', 'on', { enabled: true, needsApproval: false }],
  ['darwin', 'disabled', { enabled: true, needsApproval: true }],
  ['darwin', 'off', { enabled: false, needsApproval: false }],
])('turning the login item on returns the resulting state (%s, %s)', (platform, allows, state) => {
  const system = new System(platform);
  system.allows = allows;
  system.start();
  // A start without a record or an item isn't a choice by the user.
  expect(openAtLoginState().decided).toBe(false);
  expect(setOpenAtLogin(true, 'settings')).toEqual({ supported: true, decided: true, ...state });
  expect(setOpenAtLogin(false, 'settings')).toMatchObject({ enabled: false, decided: true });
  expect(system.items[PROGRAM]).toBe('off');
});

test('the result of turning the login item on is tracked', () => {
  const system = new System('win32');
  system.allows = 'disabled';
  system.start();
  setOpenAtLogin(true, 'setup');
  const choice = { enabled: true, platform: 'win32' };
  // Takes the last two calls, since earlier ones may be recorded too. The failure comes first
  // because `change` reports it before `setOpenAtLogin` tracks the choice.
  expect(vi.mocked(capture).mock.calls.slice(-2)).toEqual([
    [
      'kezlink_login_item_failed',
      {
        ...choice,
        failure_class: 'readback_mismatch',
        phase: 'set',
        os_state: 'disabled',
        launch_items: 1,
        target_kind: 'exe',
      },
    ],
    ['kezlink_login_item_changed', { ...choice, surface: 'setup', ok: false }],
  ]);
});

// The record never claimed this item, so neither turning the setting off nor the reset may touch
// it. The stored `decided` doesn't make the item ours.
test('turning the login item off keeps one that the user created on a Mac', () => {
  const system = new System('darwin', 'on');
  system.start();
  expect(setOpenAtLogin(false, 'settings')).toMatchObject({ enabled: false, decided: true });
  unregisterOpenAtLoginForReset();
  expect(system.items[PROGRAM]).toBe('on');
});

test('a factory reset removes the item', () => {
  const system = new System('win32');
  system.start();
  setOpenAtLogin(true, 'settings');
  unregisterOpenAtLoginForReset();
  expect(system.items[PROGRAM]).toBe('off');
});

// No item is bound in either case, so the setting reports `enabled: false` even though the fake's
// item is on.
test.each<[NodeJS.Platform, boolean]>([
  ['linux', true],
  ['win32', false],
])('changes nothing on unsupported systems (%s, room %s)', (platform, kezlinkSupported) => {
  const system = new System(platform, 'on');
  system.start({ kezlinkSupported });
  unregisterOpenAtLoginForReset();
  expect(setOpenAtLogin(true, 'settings')).toMatchObject({ supported: false, enabled: false });
  expect(system.items[PROGRAM]).toBe('on');
});

// From `D:\Kez\Current\Kez.exe`, two steps up lead to `D:\Kez`, where the starter has the same
// file name. The folder's name matches in any case. Without a starter, the item keeps the
// program's own path.
test.each([
  ['D:\\Kez\\Kez.exe', true, 'D:\\Kez\\Kez.exe'],
  ['D:\\Kez\\Current\\Kez.exe', true, 'D:\\Kez\\Kez.exe'],
  ['D:\\Kez\\current\\Kez.exe', false, 'D:\\Kez\\current\\Kez.exe'],
])(
  'the item starts a program that survives updates: %s, starter %s',
  (execPath, hasStarter, target) => {
    expect(windowsLoginTarget(execPath, () => hasStarter)).toBe(target);
  },
);

describe('a start at login', () => {
  // Windows goes by the argument alone, so `wasOpenedAtLogin` changes nothing there. A Mac needs
  // both that flag and a record that wants the item: with the user's own item, the window shows as
  // usual. Linux is never hidden.
  test.each<[NodeJS.Platform, string[], boolean, object, boolean]>([
    ['win32', [LOGIN_ARG], false, unwanted, true],
    ['win32', [], true, wanted, false],
    ['darwin', [], true, wanted, true],
    ['darwin', [], true, unwanted, false],
    ['darwin', [], false, wanted, false],
    ['linux', [LOGIN_ARG], true, wanted, false],
  ])(
    'on %s with %j, opened at login %s, %j: hidden %s',
    (platform, args, opened, before, hidden) => {
      writeFileSync(recordFile(), JSON.stringify(before));
      const system = new System(platform, 'on');
      system.wasOpenedAtLogin = opened;
      system.start({ args });
      expect(isHiddenAtLogin()).toBe(hidden);
    },
  );

  test('quits unless the user opens the program first', () => {
    const quit = vi.spyOn(app, 'quit').mockReturnValue();
    const system = new System('win32');
    system.start({ args: [LOGIN_ARG] });
    // A second launch that carries the login argument doesn't come from the user, so the program
    // stays hidden and may still quit.
    handleSecondLaunch([PROGRAM, LOGIN_ARG]);
    quitIfNothingToShow();
    expect(quit).toHaveBeenCalledOnce();

    const seen = vi.fn();
    onceWindowShown(seen);
    expect(seen).not.toHaveBeenCalled();
    handleSecondLaunch([PROGRAM]);
    // The listener must run once, however often the user opens the program.
    handleSecondLaunch([PROGRAM]);
    expect(seen).toHaveBeenCalledOnce();
    quitIfNothingToShow();
    expect(quit).toHaveBeenCalledOnce();
    expect(isHiddenAtLogin()).toBe(false);
  });

  test("stays for a companion's room, with and without a window", () => {
    // The reset drops calls left from the previous test, which would spoil the count below.
    const quit = vi.spyOn(app, 'quit').mockReset().mockReturnValue();
    new System('win32').start({ args: [LOGIN_ARG] });
    setOpenAtLogin(true, 'settings');
    expect(outlastsWindows('win32')).toBe(false);
    // A room that is still starting already counts as one to show, so the program must not quit.
    setStatus({ ...KEZLINK_HOST_OFF, state: 'starting' });
    quitIfNothingToShow();
    expect(quit).not.toHaveBeenCalled();
    expect([outlastsWindows('win32'), outlastsWindows('linux')]).toEqual([true, false]);
    // Once the room is gone, the window is still hidden, so nothing keeps the program running.
    setStatus(KEZLINK_HOST_OFF);
    quitIfNothingToShow();
    expect(quit).toHaveBeenCalledOnce();
  });
});
