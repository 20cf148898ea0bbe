import type { ChatMessage } from '#shared/chatMessage';
import type { FaceCue } from '#shared/faces/pack';
import { type FacePalette, resolveExpression } from '#shared/faces/palette';
import { readFaceTags } from '#shared/faces/tags';
import { IpcChannel } from '#shared/ipc/contract';
import { facesEnabled } from '../avatars/faces/developerPacks';
import { facePaletteForCharacterName } from '../avatars/faces/facepacks';
import { getCharacter } from '../companions/characters';
import { scopedTurnCurrent } from '../profile/barrier';
import { pushToAll } from '../windows/push';

/** Tells the windows which expressions go with a companion's words. */
export class FaceCues {
  /** The expression from a line without words. It goes with the next line. */
  private waiting: string | undefined;
  private last: ChatMessage | undefined;
  /** The first expression of the reply. */
  first: string | undefined;

  constructor(
    private readonly characterId: string,
    private readonly palette?: FacePalette,
  ) {}

  /** Reads the expressions in a written line. `row` is the visible part, if there is any. */
  follow(line: string, row?: ChatMessage): void {
    const { lead, trail } = readFaceTags(line, this.palette);
    this.first ??= lead ?? trail;
    if (!row) {
      this.waiting = trail ?? lead ?? this.waiting;
      return;
    }
    this.pushCue(row, 'start', lead ?? this.waiting);
    this.pushCue(row, 'end', trail);
    this.waiting = undefined;
    this.last = row;
  }

  /** Shows an expression without a line. */
  show(word: string): void {
    this.pushCue({}, 'start', resolveExpression(word, this.palette));
  }

  /** Ends the reply, and shows an expression that is still waiting. */
  end(): void {
    if (this.last) this.pushCue(this.last, 'end', this.waiting);
    this.waiting = undefined;
  }

  private pushCue(
    { id, text }: Partial<ChatMessage>,
    at: FaceCue['at'],
    expression?: string,
  ): void {
    const { characterId } = this;
    // The next account may have the same companion open: don't send it this expression.
    if (!expression || !scopedTurnCurrent()) return;
    pushToAll(IpcChannel.facepack.cue, { characterId, expression, at, text, messageId: id });
  }
}

/** Resolves to `undefined` if no faces are shown. */
export async function faceCuesOf(characterId: string): Promise<FaceCues | undefined> {
  if (!facesEnabled()) return undefined;
  const name = (await getCharacter(characterId).catch(() => null))?.name ?? '';
  const palette = await facePaletteForCharacterName(name).catch(() => undefined);
  return new FaceCues(characterId, palette);
}
