import type { Recipe } from 'minecraft-data';
import type { Item } from 'prismarine-item';
import type { Ground } from './ground';

type Grid = readonly (readonly number[])[];

const idOf = (part: unknown): number => {
  if (typeof part === 'number') return part;
  return Array.isArray(part) ? idOf(part[0]) : ((part as { id?: number } | null)?.id ?? 0);
};

/** Returns a key for a shape in the grid, the same wherever the shape is. */
function keyOf(grid: Grid): string {
  const rows = grid.filter((row, y) => row.some(Boolean) || isBetween(y, grid));
  const columns = (grid[0] ?? []).map((_, x) => grid.map((row) => row[x] ?? 0));
  const used = columns.flatMap((column, x) =>
    column.some(Boolean) || isBetween(x, columns) ? [x] : [],
  );
  return JSON.stringify(rows.map((row) => used.map((x) => row[x] ?? 0)));
}

const isBetween = (at: number, rows: Grid) =>
  rows.slice(0, at).some((row) => row.some(Boolean)) &&
  rows.slice(at).some((row) => row.some(Boolean));

const heapKey = (parts: readonly number[]) => parts.filter(Boolean).sort().join();

/** Returns a function that finds what the items in a grid make. */
export function recipeFinder(ground: Ground): (grid: Grid) => Item | null {
  const results = new Map<string, { id: number; count: number }>();
  for (const recipe of Object.values(ground.registry.recipes).flat() as Recipe[]) {
    const made = recipe.result as { id: number; count?: number } | number;
    const result = typeof made === 'number' ? { id: made, count: 1 } : { count: 1, ...made };
    const key =
      'inShape' in recipe
        ? keyOf(recipe.inShape.map((row) => (row as unknown[]).map(idOf)))
        : heapKey((recipe.ingredients as unknown[]).map(idOf));
    results.set(key, result);
  }
  return (grid) => {
    const result = results.get(keyOf(grid)) ?? results.get(heapKey(grid.flat()));
    return result ? new ground.Item(result.id, result.count) : null;
  };
}
