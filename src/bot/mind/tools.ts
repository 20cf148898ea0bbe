import type Anthropic from '@anthropic-ai/sdk';
import type { GameId } from '#shared/games/names';
import { type GoodbyePlan, goodbyePlanIn, NEXT_TIME_INPUT } from '../../main/talk/goodbyePlan';
import { NEXT_TIME_GOODBYE, NEXT_TIME_SPOKEN } from '../../main/talk/nextTime';
import { noteIn, REMEMBER } from '../../main/talk/remember';
import { SEARCH, VISIT } from '../../main/web/tools';
import type { WebSession } from '../../main/web/webSession';
import { Failure, type Tool } from '../body';
import type { Program } from '../link/program';

/** Converts a tool of the chat. */
const fromChatTool = ({ name, description = '', input_schema }: Anthropic.Tool) => ({
  name,
  description,
  input: input_schema.properties as Record<string, object>,
  required: input_schema.required as string[],
});

export const remember = (program: Program): Tool => ({
  ...fromChatTool(REMEMBER),
  kind: 'moment',
  run(input) {
    const text = noteIn(input);
    if (!text) throw new Failure('bad_args', 'the text was empty');
    program.send({ type: 'note', text });
    return 'saved; do not mention it';
  },
});

/** `web` returns the web session of the current talk. */
export const webTools = (web: () => WebSession): Tool[] => [
  {
    ...fromChatTool(SEARCH),
    kind: 'question',
    run: async ({ query }, signal) => (await web().search(String(query), signal)).content,
  },
  {
    ...fromChatTool(VISIT),
    kind: 'question',
    run: async ({ ref, page }, signal) => (await web().visit(String(ref), page, signal)).content,
  },
];

/** Calls `leave` after her goodbye, unless the player makes her stay. */
type AfterGoodbye = (leave: () => void) => void;

export const quitGame = (
  game: GameId,
  doAfterGoodbye: AfterGoodbye,
  leave: (plan: GoodbyePlan | null) => void,
): Tool => ({
  name: 'quit_game',
  kind: 'moment',
  description: [
    'Leave the game and end this session, when the player asks you to or says goodbye. Say a short goodbye in the same reply.',
    NEXT_TIME_GOODBYE,
    NEXT_TIME_SPOKEN,
    'The player can still reach you in the app afterwards. A voice call goes on without the game: when the player says goodbye for the day, call end_call too.',
  ].join(' '),
  input: NEXT_TIME_INPUT.properties,
  run(input) {
    doAfterGoodbye(() => leave(goodbyePlanIn(input, game)));
    return 'you leave as soon as you have said goodbye';
  },
});

export const endCall = (doAfterGoodbye: AfterGoodbye, program: Program): Tool => ({
  name: 'end_call',
  kind: 'moment',
  description:
    'Hang up the voice call that you are on with the player. You go on playing, unless you call quit_game too. Say a short goodbye in the same reply.',
  run() {
    doAfterGoodbye(() => program.send({ type: 'call-end' }));
    return 'you hang up as soon as you have said goodbye';
  },
});
