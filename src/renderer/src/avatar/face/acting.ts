import { ExpressionTimeline } from '#shared/faces/expressionTimeline';
import { type SpeechSample, type Viseme, VisemeDriver } from '#shared/faces/mouth';
import { cueExpression } from '#shared/faces/pack';
import { FACE_NEUTRAL } from '#shared/faces/vocabulary';
import type { FaceScene } from './scene';

/** If only the loudness is known, the mouth is shut below this level. */
const LEVEL_GATE = 0.06;

/** A companion's current expression and mouth shape, independent of how they are drawn. */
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
    this.viseme = this.mouth.update(now, this.isMouthMoving(sample, speaking), sample ?? null);
  }

  /** Whether the mouth moves. Once the voice was audible, silence is a pause between sentences. */
  private isMouthMoving(sample: SpeechSample | undefined, speaking: boolean): boolean {
    this.wasHeard = sample !== undefined || (speaking && this.wasHeard);
    if (sample || !speaking) return sample !== undefined;
    return !this.wasHeard && (!this.scene.level || this.level > LEVEL_GATE);
  }
}
