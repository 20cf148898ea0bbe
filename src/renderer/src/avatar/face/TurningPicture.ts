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
import { inPixels, Sheet } from './sheet';

interface Seen {
  look: PosedExpression;
  eye: EyeState;
  viseme: Viseme;
  overlays: boolean;
  /** How large a pixel of the pack shows. */
  scale: number;
}

/** The flat picture that WebGL turns. Only what has changed in it is painted again. */
export class TurningPicture {
  private readonly painter: FacePainter;
  private readonly sheet = new Sheet();
  private readonly eyes = new Map<string, FoundEyes>();
  private irises: Irises | undefined;
  private shown: Seen | undefined;

  constructor(
    private readonly scene: Pick<FaceScene, 'pack' | 'images'>,
    private readonly gl: FaceGl,
  ) {
    this.painter = new FacePainter(scene.pack, scene.images);
  }

  /** Shows a face that looks at a point. Another look fades in while `gl.draw` mixes it. */
  show(asked: Seen, point: Point, now: number): void {
    const { shown: before } = this;
    const shown = { ...asked, scale: sharpScale(asked.scale) };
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

  private repaint(shown: Seen, box: FaceBox): void {
    this.paint(shown, box);
    const [left, top] = inPixels(box, shown.scale).map((edge) => Math.round(edge * shown.scale));
    this.gl.updateRegion(this.sheet.canvas, Number(left), Number(top));
  }

  private paint({ look, eye, viseme, overlays, scale }: Seen, box: FaceBox): void {
    const state = { ...look, eye, viseme, overlays };
    this.painter.paint(this.sheet, state, scale, box, ({ kind, src }, brush) => {
      if (kind === 'base') this.irises?.paint(brush, src);
      if (kind === 'eyes' && eye === 'half') this.irises?.paintHalf(brush);
    });
  }
}

/** At least as large as it shows, in few steps, so that a zoom doesn't paint everything each time. */
const sharpScale = (scale: number) => Math.min(1, 2 ** (Math.ceil(Math.log2(scale) * 2) / 2));
