import { type Eyes, openEyes } from '../../src/renderer/src/backseat/capture/eyes';
import { toBase64 } from '../../src/renderer/src/link/base64';

// What a companion sees of a shared picture, which `show` changes.

const canvas = document.querySelector('canvas') as HTMLCanvasElement;
const pen = canvas.getContext('2d') as CanvasRenderingContext2D;
const colours = ['#b03a2e', '#1f618d', '#1e8449', '#b7950b'];
let scene = 0;
let moves = false;
let eyes: Eyes | undefined;
const scenes: number[] = [];

function paint(now: number) {
  pen.fillStyle = colours[scene % colours.length] ?? '#000';
  pen.fillRect(0, 0, canvas.width, canvas.height);
  pen.fillStyle = '#fff';
  pen.fillRect(moves ? (now / 3) % canvas.width : 100, 200, 300, 300);
  requestAnimationFrame(paint);
}
requestAnimationFrame(paint);

const address = async (blob: Blob) => `data:${blob.type};base64,${await toBase64(blob)}`;

const kit = {
  scenes,
  stats: null as object | null,
  /** Looks at the canvas, or at a window of the system. */
  async open(what: 'canvas' | 'display') {
    const stream =
      what === 'canvas'
        ? canvas.captureStream(60)
        : await navigator.mediaDevices.getDisplayMedia({
            video: { width: { max: 1280 }, height: { max: 720 }, frameRate: { max: 60 } },
          });
    const context = new AudioContext();
    const tone = new OscillatorNode(context);
    const sound = new MediaStreamAudioDestinationNode(context);
    tone.connect(sound);
    tone.start();
    if (what === 'canvas') for (const track of sound.stream.getTracks()) stream.addTrack(track);
    return stream;
  },
  look(stream: MediaStream) {
    eyes = openEyes(stream, {
      onThumb: () => {},
      onScene: () => scenes.push(Date.now()),
      onStats: (stats) => {
        kit.stats = stats;
      },
    });
  },
  show(number: number, isMoving: boolean) {
    scene = number;
    moves = isMoving;
  },
  async grid() {
    const grid = await eyes?.ask('grid');
    return (
      grid && { ...grid, picture: await address(grid.picture), small: await address(grid.small) }
    );
  },
  async clip() {
    const clip = await eyes?.ask('clip');
    return clip ? address(clip) : null;
  },
};
Object.assign(window, { kit });
