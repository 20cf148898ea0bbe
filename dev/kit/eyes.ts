import { type Eyes, openEyes } from '../../src/renderer/src/backseat/capture/eyes';
import type { EyeStats } from '../../src/renderer/src/backseat/capture/messages';
import { toBase64 } from '../../src/renderer/src/link/base64';

// A page with a shared screen for tests of `openEyes`. `show` changes the screen's picture.

const canvas = document.querySelector('canvas') as HTMLCanvasElement;
const pen = canvas.getContext('2d') as CanvasRenderingContext2D;
let colour = '#b03a2e';
let moves = false;
let eyes: Eyes | undefined;

function paint(now: number) {
  pen.fillStyle = colour;
  pen.fillRect(0, 0, canvas.width, canvas.height);
  pen.fillStyle = '#fff';
  pen.fillRect(moves ? (now / 3) % 980 : 100, 200, 300, 300);
  requestAnimationFrame(paint);
}
requestAnimationFrame(paint);

/** Returns a stream with a tone, and 60 frames a second. */
function canvasStream(): MediaStream {
  const context = new AudioContext();
  const sound = new MediaStreamAudioDestinationNode(context);
  const tone = new OscillatorNode(context);
  tone.connect(sound);
  tone.start();
  return new MediaStream([canvas.captureStream(60), sound.stream].flatMap((it) => it.getTracks()));
}

const address = async (blob: Blob) => `data:${blob.type};base64,${await toBase64(blob)}`;

const kit = {
  scenes: 0,
  stats: null as EyeStats | null,
  look(stream = canvasStream()) {
    eyes = openEyes(stream, {
      onThumb: () => {},
      onScene: () => {
        kit.scenes++;
      },
      onStats: (stats) => {
        kit.stats = stats;
      },
    });
  },
  show(what: { colour: string; moves: boolean }) {
    ({ colour, moves } = what);
  },
  async grid() {
    const grid = await eyes?.ask('grid');
    return grid ? { ages: grid.ages, picture: await address(grid.picture) } : null;
  },
  async clip() {
    const clip = await eyes?.ask('clip');
    return clip ? address(clip) : null;
  },
};
Object.assign(window, { kit });
