import { randomUUID } from 'node:crypto';
import { existsSync, readdirSync } from 'node:fs';
import { mkdir, writeFile } from 'node:fs/promises';
import { basename, join, resolve } from 'node:path';
import { shell } from 'electron';
import { IpcChannel } from '#shared/ipc/contract';
import type { ChatTool } from '../conversation/tools/tool';
import { paths } from '../profile/paths';
import { pushTo } from '../windows/push';

/** Longer than the page's own limit. */
const CLIP_TIMEOUT_MS = 70_000;
const COOLDOWN_MS = 30_000;

export interface Clip {
  path: string;
  reason: string;
}

/** Saves videos of one share. The page records them and sends the last seconds on request. */
export class Clips {
  private readonly waiting = new Map<string, (video: string | null) => void>();
  private nextAt = 0;

  constructor(
    private readonly characterId: string,
    private readonly warn: (text: string) => void,
  ) {}

  /** Takes the page's answer, or `null` if it has no video. */
  receive(requestId: string, video: string | null): void {
    this.waiting.get(requestId)?.(video);
  }

  /** Cancels pending requests. */
  end(): void {
    for (const settle of this.waiting.values()) settle(null);
  }

  /** Returns the tool that saves a clip. `onSave` receives the result. */
  tool(onSave: (clip: Promise<Clip | null>) => void): ChatTool {
    return {
      definition: SAVE_CLIP_TOOL,
      endsTurn: true,
      run: async ({ reason }, { isCutOff }) => {
        if (Date.now() < this.nextAt) return 'You saved a clip a moment ago; this is no new one.';
        this.nextAt = Date.now() + COOLDOWN_MS;
        const phrase = typeof reason === 'string' && !isCutOff ? reason.trim() : '';
        onSave(this.save(phrase || 'that bit'));
        return 'The player gets it in a moment. Say something to go with it.';
      },
    };
  }

  private async save(reason: string): Promise<Clip | null> {
    // Read the folder first: another profile may open before the video arrives.
    const folder = join(paths.clipsDir(), this.characterId);
    const video = await this.ask();
    if (!video) return null;
    const path = join(folder, `${new Date().toISOString().replace(/[:.]/g, '-')}.webm`);
    try {
      await mkdir(folder, { recursive: true });
      await writeFile(path, video, 'base64');
      return { path, reason };
    } catch (error) {
      this.warn(`clip write failed: ${(error as Error).message}`);
      return null;
    }
  }

  private ask(): Promise<string | null> {
    const requestId = randomUUID();
    return new Promise((resolve) => {
      const settle = (video: string | null) => {
        clearTimeout(timer);
        this.waiting.delete(requestId);
        resolve(video);
      };
      const timer = setTimeout(() => settle(null), CLIP_TIMEOUT_MS);
      this.waiting.set(requestId, settle);
      const { characterId } = this;
      pushTo('main', IpcChannel.backseat.clipRequest, { characterId, requestId });
    });
  }
}

/** Shows a clip in the system's file manager. Ignores other files. */
export function revealClip(path: string): void {
  // An old path may name another profile, or another id of the same companion.
  const file = basename(resolve(path));
  const folders = existsSync(paths.clipsDir()) ? readdirSync(paths.clipsDir()) : [];
  const clip = folders.map((folder) => join(paths.clipsDir(), folder, file)).find(existsSync);
  if (file && clip) shell.showItemInFolder(clip);
}

const SAVE_CLIP_TOOL: ChatTool['definition'] = {
  name: 'save_clip',
  description:
    'Save the last 15 seconds of what you just watched as a video file and send it to the player in chat. Use it for a moment that they would want to keep and show: a great play, a funny disaster, a scene worth going back to, something that they would hate to lose. A file is a bigger deal than talking, so only a few moments of a session deserve one, and two files of one moment are worse than none. It has no bearing on whether you speak, which you do either way: when you use it, say something in the same turn, since the clip comes along with your line.',
  input_schema: {
    type: 'object',
    properties: {
      reason: {
        type: 'string',
        description:
          'One short phrase naming what is in the clip, for the player to see next to it.',
      },
    },
    required: ['reason'],
  },
};
