/*
 * Holds the tables that turn names into the numbers of Mac keyboard events: a code for a key and a
 * flag for a modifier. Modifiers are in both, because pressing one sends its code, while holding
 * it sets its flag on other events.
 */
import type { Modifier } from '../../helper/protocol';

/** The Mac's key codes, which stand for places on the keyboard. */
// biome-ignore format: a table
export const KEY_CODES: Readonly<Record<string, number>> = {
  a: 0, s: 1, d: 2, f: 3, h: 4, g: 5, z: 6, x: 7, c: 8, v: 9, b: 11, q: 12, w: 13, e: 14,
  r: 15, y: 16, t: 17, o: 31, u: 32, i: 34, p: 35, l: 37, j: 38, k: 40, n: 45, m: 46,
  1: 18, 2: 19, 3: 20, 4: 21, 5: 23, 6: 22, 7: 26, 8: 28, 9: 25, 0: 29,
  '=': 24, '-': 27, ']': 30, '[': 33, "'": 39, ';': 41, '\\': 42, ',': 43, '/': 44,
  '.': 47, '`': 50,
  return: 36, tab: 48, space: 49, backspace: 51, escape: 53, kp_enter: 76,
  cmd: 55, shift: 56, capslock: 57, alt: 58, ctrl: 59, fn: 63,
  f1: 122, f2: 120, f3: 99, f4: 118, f5: 96, f6: 97, f7: 98, f8: 100, f9: 101, f10: 109,
  f11: 103, f12: 111, f13: 105, f14: 107, f15: 113, f16: 106, f17: 64, f18: 79, f19: 80,
  f20: 90,
  home: 115, pageup: 116, delete: 117, end: 119, pagedown: 121,
  left: 123, right: 124, down: 125, up: 126,
};

/**
 * Each value is a separate bit, so `|` combines them: `shift` with `cmd` gives 0x12_0000.
 */
export const FLAGS: Readonly<Record<Modifier, number>> = {
  shift: 0x2_0000,
  ctrl: 0x4_0000,
  alt: 0x8_0000,
  cmd: 0x10_0000,
  fn: 0x80_0000,
};
