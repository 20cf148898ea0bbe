/*
 * Puts commands in one promise chain and checks, before anything is pressed, moved or typed,
 * whether that is still allowed. `do` remembers the generation in which a command was requested.
 * `cancel` raises the counter, so that running and waiting commands fail at their next `check`.
 * Three sets record what is held, which lets `releaseAll` undo it. Methods that call `check`
 * belong inside `do`, because it sets `current`.
 */
import { setTimeout as sleep } from 'node:timers/promises';
import type { Point } from '../../kezlink/host/geometry';
import { type Button, MODIFIERS, type Modifier, USER_INPUT_ERROR } from '../helper/protocol';
import { entersText, isModifier } from '../keys';
import type { Machine } from './machine';
import { Watch } from './watch';

const CANCELLED = 'cancelled';
/** Longest sleep before checking again whether to stop. */
const SLICE_MS = 10;
const PRESS_MS = 20;

/**
 * Uses mouse and keyboard, one command at a time and only where it is allowed. Nothing stays
 * pressed.
 */
export class Hands {
  readonly watch: Watch;
  private readonly keys = new Set<string>();
  private readonly modifiers = new Set<Modifier>();
  private readonly buttons = new Set<Button>();
  private last: Promise<unknown> = Promise.resolve();
  /** Counts cancellations. Commands from before the latest one are cancelled. */
  private generation = 0;
  private current = 0;
  private whyCancelled = CANCELLED;

  constructor(
    private readonly machine: Machine,
    onUserInput: (input: { kind: 'key' | 'mouse'; source: string }) => void,
  ) {
    this.watch = new Watch(machine, (input) => {
      this.cancel(USER_INPUT_ERROR);
      // Needed even if no command is running, since `key_down` may have left a key held. In the
      // queue, it runs after the cancelled command has stopped.
      void this.enqueue(() => this.releaseAll());
      onUserInput(input);
    });
  }

  /** Runs `work` after all earlier commands. */
  do(work: () => Promise<void>): Promise<void> {
    // Read now and not when the turn comes: a command requested at generation 4 fails if `cancel`
    // makes it 5 while it waits.
    const { generation } = this;
    return this.enqueue(async () => {
      this.current = generation;
      // Outside the `try`: a command that was cancelled while waiting has pressed nothing.
      this.check();
      try {
        await work();
      } catch (error) {
        this.releaseAll();
        throw error;
      }
    });
  }

  enqueue<T>(work: () => T | Promise<T>): Promise<T> {
    const done = this.last.then(work);
    // The chain continues after a failure. The caller still gets the error through `done`.
    this.last = done.catch(() => {});
    return done;
  }

  cancel(why = CANCELLED): void {
    this.generation++;
    this.whyCancelled = why;
  }

  /**
   * Makes no checks, because it must also work after a cancellation.
   */
  releaseAll(): void {
    const { machine, keys, buttons, modifiers } = this;
    for (const key of keys) machine.pressKey(key, false, []);
    // At the pointer's present place, since an interrupted drag hasn't reached its end.
    for (const button of buttons) machine.pressButton(button, false, machine.cursor(), 1, []);
    keys.clear();
    buttons.clear();
    modifiers.clear();
    // Release all modifiers: a forgotten one would turn the user's next letter into a shortcut.
    for (const modifier of MODIFIERS) machine.pressModifier(modifier, false, []);
  }

  async pause(ms: number): Promise<void> {
    // A fixed end keeps late timers from adding up. A pause of 25 ms sleeps for about 10, 10 and
    // 5, with a check after each. A pause of 0 checks nothing.
    const end = performance.now() + ms;
    for (let left = ms; left > 0; left = end - performance.now()) {
      await sleep(Math.min(left, SLICE_MS));
      this.check();
    }
  }

  move(to: Point): void {
    this.check();
    this.watch.checkPoint(to);
    // The machine must know of a held button, as the move is then a drag.
    const held = [...this.buttons][0];
    this.machine.movePointer(to, held, this.held);
  }

  async click(button: Button, at: Point, nthClick: number): Promise<void> {
    this.pressButton(button, at, nthClick);
    // Not `pause`, whose check could throw between press and release.
    await sleep(PRESS_MS);
    this.releaseButton(button, at, nthClick);
  }

  pressButton(button: Button, at: Point, nthClick = 1): void {
    this.check();
    this.watch.checkPoint(at);
    // Noted before the press, so that it is released even if the press throws.
    this.buttons.add(button);
    this.machine.pressButton(button, true, at, nthClick, this.held);
  }

  releaseButton(button: Button, at: Point, nthClick = 1): void {
    // `releaseAll` may already have released this button.
    if (!this.buttons.delete(button)) return;
    this.machine.pressButton(button, false, at, nthClick, this.held);
  }

  turnWheel(at: Point, dx: number, dy: number): void {
    this.check();
    this.watch.checkPoint(at);
    this.machine.turnWheel(at, dx, dy, this.held);
  }

  press(key: string): void {
    this.check();
    this.watch.checkKeys(entersText(key, this.held));
    if (isModifier(key)) {
      // Added before the press and removed before the release, so `held` already describes the new
      // state in both calls.
      this.modifiers.add(key);
      this.machine.pressModifier(key, true, this.held);
    } else {
      this.keys.add(key);
      this.machine.pressKey(key, true, this.held);
    }
  }

  releaseKey(key: string): void {
    if (isModifier(key)) {
      if (this.modifiers.delete(key)) this.machine.pressModifier(key, false, this.held);
    } else if (this.keys.delete(key)) {
      this.machine.pressKey(key, false, this.held);
    }
  }

  async tap(key: string): Promise<void> {
    this.press(key);
    await sleep(PRESS_MS);
    this.releaseKey(key);
  }

  /** `checkFocus` says whether to check again which field receives it. */
  typeCharacter(character: string, checkFocus: boolean): void {
    this.check();
    if (checkFocus) this.watch.checkKeys(true);
    this.machine.typeCharacter(character);
  }

  async withModifiers(modifiers: readonly Modifier[], work: () => Promise<void>): Promise<void> {
    const pressed: Modifier[] = [];
    try {
      for (const modifier of modifiers) {
        // A modifier that `key_down` holds stays held afterwards. With cmd down, cmd and shift
        // press and release only shift.
        if (this.modifiers.has(modifier)) continue;
        this.check();
        this.modifiers.add(modifier);
        pressed.push(modifier);
        this.machine.pressModifier(modifier, true, this.held);
      }
      await work();
    } finally {
      // Does nothing for modifiers that `releaseAll` has already released.
      for (const modifier of pressed.reverse()) this.releaseKey(modifier);
    }
  }

  private get held(): readonly Modifier[] {
    return [...this.modifiers];
  }

  /** Throws if the command was cancelled, or if the user has taken over. */
  private check(): void {
    this.watch.checkUserInput();
    if (this.current !== this.generation) throw new Error(this.whyCancelled);
    // Last, so that a cancelled command fails with the reason for its cancellation.
    this.watch.checkAllowed();
  }
}
