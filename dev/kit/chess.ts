import { Fog } from 'three';
import { piecesOf, START_FEN } from '../../src/renderer/src/chess/board/squares';
import { ChessScene } from '../../src/renderer/src/chess/scene/ChessScene';

// The board as the program draws it, in a position of the address: `/chess.html?8/5k2/8/1P6/8/8/5K2/8`.
// `/chess.html?photo` is what shows where a game begins.

const scene = new ChessScene(document.getElementById('root') as HTMLElement);
const asked = decodeURIComponent(location.search.slice(1));

const isPhoto = asked === 'photo';
scene.setPieces(
  piecesOf(isPhoto ? 'r1bqkbnr/pppp1ppp/2n5/4p3/2B1P3/5N2/PPPP1PPP/RNBQK2R' : asked || START_FEN),
);
const frames = async (count: number) => {
  for (let i = 0; i < count; i++) await new Promise(requestAnimationFrame);
};
// The first frame has looked for the camera's usual place.
await frames(3);
if (isPhoto) lookFromCorner();
await frames(3);
document.body.dataset.ready = '';

function lookFromCorner(): void {
  const isTile = innerWidth < 800;
  const { camera } = scene;
  camera.position.set(-8.4, 3, 7.4);
  camera.fov = isTile ? 21 : 33;
  if (isTile) camera.lookAt(-1.6, 0.7, 0.6);
  else camera.lookAt(-3.2, 0.5, -0.4);
  camera.updateProjectionMatrix();
  scene.scene.fog = new Fog('#1A120C', 9, 30);
  scene.scene.getObjectByName('things')?.removeFromParent();
  scene.setDrawn([], []);
}
Object.assign(window, { scene });
