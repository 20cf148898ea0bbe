import { afterAll, beforeAll, beforeEach, expect } from 'vitest';
// biome-ignore lint/style/noRestrictedImports: only tests use this file
import { missingLua } from '../../../dev/dontstarve/lua';
import { enterWorld, HER } from './testWorld';

const missing = missingLua();

let world: Awaited<ReturnType<typeof enterWorld>>;
export let { game, body, events, use, pass } = {} as typeof world;

/** Brings Mira into a world whose tests each set a scene. */
export function playScenes(): void {
  beforeAll(async () => {
    if (missing) return;
    world = await enterWorld(10);
    ({ game, body, events, use, pass } = world);
    await game.run(`
    local born = {}
    for guid in pairs(Ents) do born[guid] = true end
    --- Removes what a test has left, and gives her new things in an empty bag.
    function kezscene(...)
      local her = require("kez/companion").inst
      her.components.inventory:DropEverything()
      for guid, inst in pairs(Ents) do
        if not born[guid] and inst ~= her and not inst.entity:GetParent() then inst:Remove() end
      end
      for _, meter in ipairs({ "health", "hunger", "sanity" }) do her.components[meter]:SetPercent(1) end
      her.components.temperature.current = 30
      her.components.combat:DropTarget()
      her.Transform:SetPosition(2, 0, 0)
      kezsam.Transform:SetPosition(0, 0, 0)
      Set.temperature(25)
      Set.season("autumn")
      Set.phase("day")
      Set.ground(function() return true end)
      for _, prefab in ipairs({ ... }) do her.components.inventory:GiveItem(SpawnPrefab(prefab)) end
    end
    function kezplace(prefab, x, z)
      local inst = SpawnPrefab(prefab)
      inst.Transform:SetPosition(x, 0, z)
      return inst
    end`);
  });
  afterAll(async () => {
    if (missing) return;
    await world.leave();
    expect(game.texts('error')).toEqual([]);
  });
  beforeEach(async ({ skip }) => {
    skip(missing !== undefined, missing);
    events.length = 0;
  });
}

/** Prepares a scene with these things in her bag, and waits until she sees it. */
export async function scene(bag: string[], lua = '') {
  await game.run(`kezscene(${bag.map((prefab) => `"${prefab}"`).join(', ')}) ${lua}`);
  await game.run(`require("kez/perception").RequestFull()`);
  await pass(1);
}

export const health = () => game.run<number>(`${HER} return her.components.health:GetPercent()`);
