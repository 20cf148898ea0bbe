import { Fog, Vector3 } from 'three';
import { piecesOf, START_FEN } from '../../src/renderer/src/chess/board/squares';
import { ChessScene } from '../../src/renderer/src/chess/scene/ChessScene';

// The program's chess board, with a position from the address: `/chess.html?8/5k2/8/1P6/8/8/5K2/8`.
// `?photo` is the picture of the screen before a game, `?tile` the one in the picker, and `?table`
// the surface below the flat board's pieces.

const scene = new ChessScene(document.getElementById('root') as HTMLElement);
const query = decodeURIComponent(location.search.slice(1));

const PHOTOS = {
  photo: {
    fen: 'r1bqkbnr/pppp1ppp/2n5/4p3/2B1P3/5N2/PPPP1PPP/RNBQK2R',
    from: [-8.4, 3, 7.4],
    to: [-3.2, 0.5, -0.4],
    fov: 33,
  },
  tile: {
    fen: 'r4rk1/pp3ppp/2n2q2/3p4/3P2b1/2N2N2/PP2BPPP/R2Q1RK1',
    from: [6.2, 3, 7.4],
    to: [1.6, 0.7, 1.2],
    fov: 26,
  },
  // Seen from far above, so that there is no perspective: 26 × 16 squares.
  table: { fen: '8/8/8/8/8/8/8/8', from: [0, 114.9, 0.01], to: [0, 0.5, 0], fov: 8 },
} as const;
const photo = query in PHOTOS ? PHOTOS[query as keyof typeof PHOTOS] : null;
scene.setPieces(piecesOf(photo?.fen ?? (query || START_FEN)));
const frames = async (count: number) => {
  for (let i = 0; i < count; i++) await new Promise(requestAnimationFrame);
};
// Let the board set its usual camera first.
await frames(3);
if (photo) {
  const { camera } = scene;
  camera.position.copy(new Vector3(...photo.from));
  camera.fov = photo.fov;
  camera.lookAt(new Vector3(...photo.to));
  camera.updateProjectionMatrix();
  const isTable = photo === PHOTOS.table;
  scene.scene.fog = isTable ? null : new Fog('#1A120C', 9, 30);
  scene.scene.getObjectByName(isTable ? 'labels' : 'things')?.removeFromParent();
  scene.draw();
}
await frames(3);
document.body.dataset.ready = '';
Object.assign(window, { scene });
