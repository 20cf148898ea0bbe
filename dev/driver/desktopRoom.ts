import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtemp, readdir, readFile, realpath, rm } from 'node:fs/promises';
import { createServer, type Server, type Socket } from 'node:net';
import { tmpdir } from 'node:os';
import { basename, join, relative } from 'node:path';
import { createInterface } from 'node:readline';
import type { Page } from 'playwright-core';
import type { AvatarMethod } from '#shared/entrance/avatarCalls';
import { parseRoomManifest } from '#shared/rooms/manifest';
import type { HostRoom } from '#shared/rooms/pack';
import { defaultRoomState, type RoomState } from '#shared/rooms/state';
import { killAllOn, usageOn } from './processes';
import { connect } from './program';

const PACKS = join(import.meta.dirname, '../../resources/kezlink-packs');
const FACEPACKS = join(import.meta.dirname, '../../resources/facepacks');

export const TOKEN = 'of this run';
export const COMPANION = 'c0ffee00-0000-4000-8000-000000000001';

/** A message between the program and the room, as in `src/main/kezlink/pipe.ts`. */
type Message = { type: string } & Record<string, unknown>;
type Call = { id: number; method: AvatarMethod; args: unknown[] };

/** The companion and the furniture that the room shows. */
interface Contents {
  name: string;
  /** The furniture, from the pack of its preset. Without it, the background is a plain colour. */
  room?: Partial<RoomState>;
  /** The file of her portrait. */
  portrait: string;
  /** The folder of her face pack in `resources/facepacks`, if she has one. */
  face?: string;
}

async function readPack(id: RoomState['preset']) {
  const dir = join(PACKS, id);
  const manifest = parseRoomManifest(
    JSON.parse(await readFile(join(dir, 'manifest.json'), 'utf8')),
  );
  if (!manifest) throw new Error(`The manifest of ${id} is refused.`);
  const filesIn = async (folder: string) =>
    (await readdir(folder, { recursive: true, withFileTypes: true }))
      .filter((entry) => entry.name.endsWith('.webp'))
      .map((entry) => join(entry.parentPath, entry.name));
  const files = [...(await filesIn(dir)), ...(await filesIn(join(PACKS, '_shared')))];
  const pathOf = (file: string) =>
    file.startsWith(dir) ? relative(dir, file) : relative(PACKS, file);
  return {
    pack: { id, manifest, rev: 1, source: 'bundled' } as const,
    files: await Promise.all(
      files.map(async (file): Promise<[string, string]> => [pathOf(file), await realpath(file)]),
    ),
  };
}

/** Runs the process that shows a room on the desktop. The test plays the main program. */
export class DesktopRoom {
  readonly messages: Message[] = [];

  private constructor(
    private readonly home: string,
    private readonly server: Server,
    readonly process: ChildProcess,
    private readonly pipe: Socket,
  ) {}

  /** Starts the room from the program that is installed in `folder`. */
  static async start(folder: string, contents: Contents): Promise<DesktopRoom> {
    const home = await mkdtemp(join(tmpdir(), 'kez-room-'));
    const ipc = join(home, 'room.sock');
    const server = createServer().listen(ipc);
    const argv = ['--kezlink-host', '--kezlink-test', `--kezlink-ipc=${ipc}`];
    argv.push(`--kezlink-userdata=${join(home, 'host')}`);
    const { PATH, TMPDIR, BROWSER_SHELL_CHROMIUM } = process.env;
    const child = spawn(process.execPath, [join(folder, 'dist/main/index.js'), ...argv], {
      env: {
        PATH,
        TMPDIR,
        BROWSER_SHELL_CHROMIUM,
        HOME: home,
        BROWSER_SHELL_HEADLESS: '1',
        BROWSER_SHELL_DEBUG_FILE: join(home, 'devtools'),
        KEZ_KEZLINK_FAKE_DESKTOP: '1',
        KEZ_KEZLINK_TOKEN: TOKEN,
      },
      stdio: 'inherit',
    });
    const [pipe] = (await once(server, 'connection')) as [Socket];
    const room = new DesktopRoom(home, server, child, pipe);
    createInterface(pipe).on('line', (line) => {
      const message = JSON.parse(line);
      room.messages.push(message);
      if (message.type === 'call') void room.answer(message, contents.face);
    });
    await room.furnish(contents);
    return room;
  }

  /** Returns the room's page, once it has loaded. */
  page(): Promise<Page> {
    return connect(join(this.home, 'devtools'), 'kezlink-host', AbortSignal.timeout(30_000));
  }

  /** Returns what all its processes have used so far. */
  usage = () => usageOn(this.home);

  /** Sends a message to the room, like the program does. */
  send(message: Message): void {
    this.pipe.write(`${JSON.stringify(message)}\n`);
  }

  /** Returns the latest message of a type from the room. */
  find(type: string): Message | undefined {
    return this.messages.findLast((message) => message.type === type);
  }

  async furnish({ name, room, portrait }: Contents): Promise<void> {
    const state = { ...defaultRoomState(), ...room };
    const { pack, files } = room ? await readPack(state.preset) : { pack: null, files: [] };
    const payload: HostRoom = {
      characterId: COMPANION,
      name,
      state,
      pack,
      saved: true,
      uiLanguage: 'en',
      portrait: `kez-room://_portrait/${basename(portrait)}`,
    };
    this.send({ type: 'room', payload, files, portraitFile: await realpath(portrait) });
  }

  /** Returns the room's log. */
  log(): Promise<string> {
    return readFile(join(this.home, 'host/host.log'), 'utf8');
  }

  /** Disconnects without notice, like a program that crashed. */
  leave(): void {
    this.pipe.destroy();
  }

  async end(): Promise<void> {
    await killAllOn(this.home);
    this.server.close();
    await rm(this.home, { recursive: true, force: true });
  }

  private async answer({ id, method, args }: Call, face?: string) {
    const folder = face && join(FACEPACKS, face);
    const answers: Partial<Record<AvatarMethod, () => unknown>> = folder
      ? {
          facepackForCharacter: () => face,
          facepackManifest: async () =>
            JSON.parse(await readFile(join(folder, 'facepack.json'), 'utf8')),
          facepackFile: () => ({ file: join(folder, String(args[1])) }),
        }
      : {};
    this.send({ type: 'call-result', id, ok: true, value: (await answers[method]?.()) ?? null });
  }
}
