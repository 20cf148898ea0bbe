import { ExpressionTimeline } from '#shared/faces/expressionTimeline';
import { type SpeechSample, type Viseme, VisemeDriver } from '#shared/faces/mouth';
import { cueExpression } from '#shared/faces/pack';
import { FACE_NEUTRAL } from '#shared/faces/vocabulary';
import type { FaceScene } from './scene';

/** Below this level, where nothing but a level is known, the mouth is shut. */
const LEVEL_GATE = 0.06;

/** What she feels and says at the moment, however it is drawn. */
export class Acting {
  speaking = false;
  viseme: Viseme = 'rest';
  level = 0;
  private readonly mood: ExpressionTimeline;
  private readonly mouth: VisemeDriver;
  private cue: { word: string | undefined; seq: number | undefined } | undefined;
  private wasHeard = false;

  constructor(
    private readonly scene: Omit<FaceScene, 'canvas' | 'host' | 'images'>,
    now: number,
  ) {
    this.mood = new ExpressionTimeline(now);
    this.mouth = new VisemeDriver(scene.substitutions);
    const { expression } = scene.start;
    if (expression !== FACE_NEUTRAL) this.mood.set(expression, now);
  }

  get expression(): string {
    return this.mood.current;
  }

  update(now: number): void {
    const { pack, inputs, senses, bands, level } = this.scene;
    const { expression: word, expressionSeq: seq = 0, speaking = false, decay = true } = inputs();
    if (word !== this.cue?.word || seq !== this.cue?.seq) {
      this.cue = { word, seq };
      const face = word === undefined ? undefined : cueExpression(pack, word);
      if (face !== undefined) this.mood.set(face, now);
    }

    const sample = bands?.current ?? senses.voice();
    this.speaking = speaking || sample !== undefined;
    this.mood.setSpeaking(this.speaking, now);
    if (decay) this.mood.tick(now);

    this.level = sample?.level ?? level?.current ?? 0;
    this.viseme = this.mouth.update(now, this.moves(sample, speaking), sample ?? null);
  }

  /** Where her voice was heard, a silence between two sentences is known to be one. */
  private moves(sample: SpeechSample | undefined, speaking: boolean): boolean {
    this.wasHeard = sample !== undefined || (speaking && this.wasHeard);
    if (sample || !speaking) return sample !== undefined;
    return !this.wasHeard && (!this.scene.level || this.level > LEVEL_GATE);
  }
}
