export interface Box {
  left: number;
  top: number;
  width: number;
  height: number;
}

const CELLS_ACROSS = 30;
/** If the strongest edge is weaker than this, the picture is flat. */
const MIN_ENERGY = 6;
/** How much stronger than the median the strongest edge must be. */
const MIN_CONTRAST = 1.6;
const ACTIVE_SHARE = 0.18;

interface Grid {
  columns: number;
  rows: number;
  cell: number;
  energies: Float64Array;
}

/**
 * Finds the figure in a grey picture by its edges. Returns its box in fractions of the picture, or
 * `null` if nothing stands out. The first of the `channels` values of each pixel is its grey.
 */
export function estimateCharacterBBox(
  gray: Uint8Array,
  w: number,
  h: number,
  channels: number,
): Box | null {
  if (w < 16 || h < 16 || channels < 1) return null;
  const grid = edgesOf(gray, w, h, channels);
  if (!grid) return null;
  const { columns, rows, cell, energies } = grid;
  const sorted = energies.toSorted();
  const strongest = sorted.at(-1) ?? 0;
  const median = sorted[Math.floor(sorted.length / 2)] ?? 0;
  if (strongest < MIN_ENERGY || (median > 0 && strongest < MIN_CONTRAST * median)) return null;

  const isActive = (column: number, row: number) =>
    column >= 0 &&
    column < columns &&
    row >= 0 &&
    row < rows &&
    (energies[row * columns + column] ?? 0) >= ACTIVE_SHARE * strongest;
  const kept: [column: number, row: number][] = [];
  for (let row = 0; row < rows; row++) {
    for (let column = 0; column < columns; column++) {
      if (isActive(column, row) && activeAround(isActive, column, row) >= 2) {
        kept.push([column, row]);
      }
    }
  }
  if (kept.length < Math.max(3, Math.round(0.02 * energies.length))) return null;

  const across = kept.map(([column]) => column);
  const down = kept.map(([, row]) => row);
  const left = Math.min(...across) * cell;
  const top = Math.min(...down) * cell;
  const width = (Math.min(w, (Math.max(...across) + 1) * cell) - left) / w;
  const height = (Math.min(h, (Math.max(...down) + 1) * cell) - top) / h;
  const area = width * height;
  return area < 0.05 || area > 0.95 ? null : { left: left / w, top: top / h, width, height };
}

function activeAround(
  isActive: (column: number, row: number) => boolean,
  column: number,
  row: number,
): number {
  let count = 0;
  for (const down of [-1, 0, 1]) {
    for (const across of [-1, 0, 1]) {
      if ((down || across) && isActive(column + across, row + down)) count++;
    }
  }
  return count;
}

/** Returns the average strength of the edges in each cell of the picture. */
function edgesOf(gray: Uint8Array, w: number, h: number, channels: number): Grid | null {
  const cell = Math.max(2, Math.floor(w / CELLS_ACROSS));
  const columns = Math.floor(w / cell);
  const rows = Math.floor(h / cell);
  if (columns < 4 || rows < 4) return null;
  const energies = new Float64Array(columns * rows);
  const counts = new Uint32Array(columns * rows);
  const at = (x: number, y: number) => gray[(y * w + x) * channels] ?? 0;
  for (let y = 1; y < Math.min(h - 1, rows * cell); y++) {
    for (let x = 1; x < Math.min(w - 1, columns * cell); x++) {
      const edge = 4 * at(x, y) - at(x - 1, y) - at(x + 1, y) - at(x, y - 1) - at(x, y + 1);
      const i = Math.floor(y / cell) * columns + Math.floor(x / cell);
      energies[i] = (energies[i] ?? 0) + Math.abs(edge);
      counts[i] = (counts[i] ?? 0) + 1;
    }
  }
  return { columns, rows, cell, energies: energies.map((sum, i) => sum / (counts[i] || 1)) };
}
