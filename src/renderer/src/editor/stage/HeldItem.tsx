import { useEffect } from 'react';
import { itemRect, roomDrawPlan, type SlotLayer } from '#shared/rooms/drawing/plan';
import type { Box } from '#shared/rooms/manifest';
import { placementOf, placementRegions } from '#shared/rooms/placement/regions';
import { polygonBounds } from '#shared/rooms/polygon';
import { type CarriedItem, useEditorStore, useRoom } from '../editorStore';
import { HeldPiece } from './HeldPiece';
import { PlacementGuide } from './PlacementGuide';
import { lacksItem, useStageStore } from './stageStore';

const setHolds = (holdsItem: boolean) => useStageStore.setState({ holdsItem });

/** The dragged item as it would look at its place, with the places where it can stand. */
export function HeldItem() {
  const carried = useEditorStore((editor) => editor.carried);
  return carried && <Held key={carried.index} carried={carried} />;
}

function Held({ carried }: { carried: CarriedItem }) {
  const { pack, manifest, state, time } = useRoom();
  const isShown = useStageStore(lacksItem);
  const outlines = useStageStore((stage) => stage.outlines);
  useEffect(() => () => setHolds(false), []);

  const { index, x, y, phase } = carried;
  const item = state.items[index];
  if (!item) return null;
  // After the drop, take the final position, which may differ a little.
  const place = phase === 'dropped' ? item : { ...item, x, y };
  const plan = roomDrawPlan(manifest, { ...state, items: [place] }, time, { avatar: false });
  const layer = plan.layers.find((each) => each.kind === 'item');
  const natural = layer?.kind === 'item' && (layer.size ?? outlines.get(layer.frame.src)?.natural);
  if (layer?.kind !== 'item' || !natural) return null;
  const regions = placementRegions(manifest, state);
  const surface = regions.surfaces[carried.surface];
  const lip = surface?.kind === 'area' ? surface.lip : undefined;
  const front = plan.layers.find(
    (each): each is SlotLayer => each.kind === 'slot' && each.slot === surface?.slot,
  );
  return (
    <>
      {phase === 'lifted' && (
        <PlacementGuide
          regions={regions}
          placement={placementOf(layer.component)}
          current={carried.surface}
        />
      )}
      <HeldPiece
        pack={pack}
        layer={layer}
        lights={plan.lights}
        isShown={isShown}
        box={itemRect(layer, natural)}
        onDrawn={() => setHolds(true)}
      />
      {lip && front && (
        <HeldPiece
          key={carried.surface}
          pack={pack}
          isShown={isShown}
          layer={{ ...front, clip: [lip] }}
          lights={plan.lights}
          box={grown(polygonBounds(lip))}
        />
      )}
    </>
  );
}

const grown = ([x, y, w, h]: Box): Box => [x - 1, y - 1, w + 2, h + 2];
