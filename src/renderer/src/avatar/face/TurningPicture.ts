import type { EyeState } from '#shared/faces/blink';
import { poseOf } from '#shared/faces/layers';
import type { Viseme } from '#shared/faces/mouth';
import type { FaceBox } from '#shared/faces/pack';
import type { Point } from '../idle/gaze';
import { type FoundEyes, lookUpEyes } from './eyeSets';
import type { FaceGl } from './FaceGl';
import { FacePainter } from './FacePainter';
import { type Irises, irisesOf } from './irises';
import type { FaceScene, PosedExpression } from './scene';
import { roundOut, Sheet } from './sheet';

interface PictureState {
  look: PosedExpression;
  eye: EyeState;
  viseme: Viseme;
  overlays: boolean;
  /** The size of one of the pack's pixels on the screen. */
  scale: number;
}

/** The flat picture that WebGL turns. Repaints only the parts that have changed. */
export class TurningPicture {
  private readonly painter: FacePainter;
  private readonly sheet = new Sheet();
  private readonly eyes = new Map<string, FoundEyes>();
  private irises: Irises | undefined;
  private shown: PictureState | undefined;

  constructor(
    private readonly scene: Pick<FaceScene, 'pack' | 'images'>,
    private readonly gl: FaceGl,
  ) {
    this.painter = new FacePainter(scene.pack, scene.images);
  }

  /** Updates the picture of a face that looks at `point`. A new expression or pose fades in. */
  show(next: PictureState, point: Point, now: number): void {
    const { shown: before } = this;
    const shown = { ...next, scale: sharpScale(next.scale) };
    this.shown = shown;
    const isNewLook = shown.look !== before?.look;
    if (isNewLook) this.irises = irisesOf(this.scene.pack, shown.look, this.scene.images);
    const eyesMoved = this.irises?.follow(point, now);
    if (isNewLook || shown.overlays !== before.overlays || shown.scale !== before.scale) {
      this.paint(shown, this.painter.whole);
      const crossfade = isNewLook && before !== undefined;
      this.gl.setComposite(this.sheet.canvas, this.eyesOf(shown.look).eyes, crossfade);
      return;
    }
    const { eyes, mouth } = poseOf(this.scene.pack, shown.look.expression, shown.look.pose) ?? {};
    if (this.irises && eyesMoved) this.repaint(shown, this.irises.box);
    if (eyes && shown.eye !== before.eye) this.repaint(shown, eyes.box);
    if (mouth && shown.viseme !== before.viseme) this.repaint(shown, mouth.box);
  }

  eyesOf(look: PosedExpression): FoundEyes {
    const key = `${look.expression}/${look.pose}`;
    const { pack, images } = this.scene;
    const eyes = this.eyes.get(key) ?? lookUpEyes(pack, images, look);
    this.eyes.set(key, eyes);
    return eyes;
  }

  private repaint(shown: PictureState, box: FaceBox): void {
    this.paint(shown, box);
    const [left, top] = roundOut(box, shown.scale).map((edge) => Math.round(edge * shown.scale));
    this.gl.updateRegion(this.sheet.canvas, Number(left), Number(top));
  }

  private paint({ look, eye, viseme, overlays, scale }: PictureState, box: FaceBox): void {
    const state = { ...look, eye, viseme, overlays };
    this.painter.paint(this.sheet, state, scale, box, ({ kind, src }, brush) => {
      if (kind === 'base') this.irises?.paint(brush, src);
      if (kind === 'eyes' && eye === 'half') this.irises?.paintHalf(brush);
    });
  }
}

/** Rounds the scale up in large steps, so that zooming rarely repaints everything. */
const sharpScale = (scale: number) => Math.min(1, 2 ** (Math.ceil(Math.log2(scale) * 2) / 2));
