import { z } from 'zod';
import type { CreationResult } from '#shared/creation';
import { IpcChannel } from '#shared/ipc/contract';
import { handle } from '../../ipc/handle';
import { withScopedTurn } from '../../profile/barrier';
import { logger } from '../../service/log';
import { pushTo } from '../../windows/push';
import { generateUnique } from './generateUnique';

const StartSchema = z.object({
  requestId: z.string().min(1),
  gender: z.enum(['male', 'female', 'other']),
});

const { gen } = IpcChannel;
handle(gen.start, [StartSchema], start);

let running: Promise<CreationResult> | undefined;
/** The latest request. If there are several, all get the same companion. */
let requestId = '';

function start(args: z.infer<typeof StartSchema>): Promise<CreationResult> {
  ({ requestId } = args);
  running ??= run(args).finally(() => {
    running = undefined;
  });
  return running;
}

async function run(args: z.infer<typeof StartSchema>): Promise<CreationResult> {
  try {
    return await withScopedTurn(() =>
      generateUnique(args, (stage, status, message) => {
        if (status === 'error') logger.warn(`gen:${stage} error: ${message}`);
        pushTo('main', gen.progress, { requestId, stage, status, message });
      }),
    );
  } catch (error) {
    const { message } = error as Error;
    logger.warn(`gen:start unexpected throw: ${message}`);
    return { ok: false, code: 'generation_failed', message };
  }
}
