import { randomUUID } from 'node:crypto';
import { IpcChannel } from '#shared/ipc/contract';
import { roomChangeBucket } from '#shared/rooms/changes';
import { applyRoomOps } from '#shared/rooms/ops';
import type { RoomOp } from '#shared/rooms/together';
import type { ChatTool } from '../../conversation/tools/tool';
import { shortId } from '../../conversation/turns';
import { loggerFor } from '../../service/log';
import { capture } from '../../telemetry/analytics';
import { pushToAll } from '../../windows/push';
import { type Together, togetherByToken } from '../together/session';
import { decorateDefinition } from './definition';
import {
  DECORATE_MAX_CHANGES,
  type DecorateResult,
  decorateResultText,
  resolveDecorate,
} from './resolveDecorate';

const logger = loggerFor('kezlink');

const { kezlink } = IpcChannel;

const OUTCOMES = {
  applied: 'her_edits_applied',
  suggested: 'her_edits_suggested',
  rejected: 'her_edits_rejected',
} as const;

/**
 * Returns the tool with which the companion changes the room, for one turn. The user has its editor
 * open.
 */
export function decorateTool(session: Together, surface: 'chat' | 'call'): ChatTool {
  const { token } = session;
  // The editor undoes changes with the same id together.
  const id = randomUUID();
  // The editor shows one idea at a time, so combine those of one answer.
  const idea: RoomOp[] = [];
  let changesLeft = DECORATE_MAX_CHANGES;
  return {
    definition: decorateDefinition(session.live.manifest),
    maxTokens: 400,

    async run(input) {
      if (togetherByToken(token) !== session) {
        return 'Your room editor is closed now, so nothing changed. Tell the player you can do it next time they open it.';
      }
      if (changesLeft <= 0) {
        return `You already made ${DECORATE_MAX_CHANGES} changes this turn. Say your line now.`;
      }
      const { manifest, state } = session.live;
      const before = input.mode === 'suggest' ? applyRoomOps(manifest, state, idea) : state;
      const decorated = resolveDecorate(manifest, before, input, changesLeft);
      const { mode, ops, done, rejected } = decorated;
      changesLeft -= ops.length;
      report(session, decorated, surface);
      if (ops.length > 0) {
        const edits = { token, kind: 'edits', id, mode, changes: done.length } as const;
        if (mode === 'apply') {
          pushToAll(kezlink.editorEvent, { ...edits, ops });
          session.applyOwnChanges(decorated.state, id);
        } else {
          idea.push(...ops);
          session.idea = [...idea];
          pushToAll(kezlink.editorEvent, { ...edits, ops: session.idea });
        }
      }
      return {
        content: decorateResultText(decorated),
        // If her only change succeeded, the line that she has already said is enough.
        endsTurn: rejected.length === 0 && changesLeft >= DECORATE_MAX_CHANGES - 1,
      };
    },
  };
}

function report(session: Together, { mode, ops, rejected }: DecorateResult, surface: string): void {
  const done = mode === 'suggest' ? 'suggested' : 'applied';
  const outcome = ops.length > 0 ? done : 'rejected';
  session.count(OUTCOMES[outcome]);
  capture('kezlink_her_edit', {
    character_id: session.characterId,
    outcome,
    changes: roomChangeBucket(ops.length),
    rejected: roomChangeBucket(rejected.length),
    surface,
  });
  const counts = `mode=${mode} ops=${ops.length} rejected=${rejected.length}`;
  logger.info(`decorate char=${shortId(session.characterId)} ${counts}`);
}
