import { useId } from 'react';
import type { Polygon } from '#shared/rooms/manifest';
import type { Placement } from '#shared/rooms/names';
import type { PlacementRegions } from '#shared/rooms/placement/regions';
import type { Surface } from '#shared/rooms/placement/surfaces';
import styles from './Held.module.css';

interface PlacementGuideProps {
  regions: PlacementRegions;
  placement: Placement;
  /** The index of the surface below the item, or -1. */
  current: number;
}

/** Shows where this kind of item can stand. */
export function PlacementGuide({ regions, placement, current }: PlacementGuideProps) {
  const { canvas, surfaces, labelled } = regions;
  const isSurface = placement === 'surface';
  return (
    <svg className={styles.guide} viewBox={`0 0 ${canvas.join(' ')}`} aria-hidden="true">
      {isSurface &&
        surfaces.map((surface, index) => (
          <SurfaceGuide
            // biome-ignore lint/suspicious/noArrayIndexKey: surfaces have no ids
            key={index}
            surface={surface}
            isCurrent={index === current}
          />
        ))}
      {(!isSurface || (surfaces.length === 0 && labelled)) && (
        <AreaGuide
          areas={placement === 'wall' ? regions.wall : regions.floor}
          blocks={placement === 'wall' ? regions.wallBlocks : regions.floorBlocks}
        />
      )}
    </svg>
  );
}

const points = (polygon: Polygon) => polygon.join(' ');

function SurfaceGuide({ surface, isCurrent }: { surface: Surface; isCurrent: boolean }) {
  const mark = { 'data-current': isCurrent || undefined };
  if (surface.kind === 'area') {
    return <polygon {...mark} className={styles.area} points={points(surface.face)} />;
  }
  const [x1, y1, x2, y2] = surface.seg;
  return <line {...mark} className={styles.board} x1={x1} y1={y1} x2={x2} y2={y2} />;
}

/** The free areas, without the parts that are already occupied. */
function AreaGuide({ areas, blocks }: Record<'areas' | 'blocks', readonly Polygon[]>) {
  const id = useId();
  const shapes = (polygons: readonly Polygon[], className?: string) =>
    polygons.map((polygon) => {
      const corners = points(polygon);
      return <polygon key={corners} className={className} points={corners} />;
    });
  return (
    <>
      <mask
        id={`${id}free`}
        maskUnits="userSpaceOnUse"
        x="-50%"
        y="-50%"
        width="200%"
        height="200%"
      >
        <rect x="-50%" y="-50%" width="200%" height="200%" fill="white" />
        <g fill="black">{shapes(blocks)}</g>
      </mask>
      <clipPath id={`${id}areas`}>{shapes(areas)}</clipPath>
      <g mask={`url(#${id}free)`}>{shapes(areas, styles.area)}</g>
      <g clipPath={`url(#${id}areas)`}>{shapes(blocks, styles.block)}</g>
    </>
  );
}
