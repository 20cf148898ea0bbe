const ROWS = [
  '##..##...........',
  '##.##............',
  '####...###..#####',
  '###...##.##...##.',
  '####..#####..##..',
  '##.##.##....##...',
  '##..##.####.#####',
];

const WIDTH = ROWS[0]?.length ?? 0;

const PIXELS = ROWS.flatMap((row, y) =>
  [...row.matchAll(/#+/g)].map(
    ({ 0: run, index }) => `M${index} ${y}h${run.length}v1h-${run.length}z`,
  ),
).join('');

/** The program's name in pixels, in the colour of the text around it. */
export function KezPixelMark({ height }: { height: number }) {
  return (
    <svg
      viewBox={`0 0 ${WIDTH} ${ROWS.length}`}
      height={height}
      role="img"
      aria-label="Kez"
      fill="currentColor"
      shapeRendering="crispEdges"
    >
      <path d={PIXELS} />
    </svg>
  );
}
