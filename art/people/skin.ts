import {
  type Appearance,
  type Clothes,
  drawSkin,
  fromHex,
  type Hair,
  type Sheet,
  type SkinVariant,
} from 'mosaicer';
import type { Garment } from '../head/clothes';
import type { HairdoName } from '../head/hair/hairdos';
import { mix } from '../kit/colour';
import type { Person } from './person';

type Cut = Omit<Hair, 'colour'>;

const cut = (reach: number, fringe: string, curly = false): Cut => ({
  reach,
  fringe: [...fringe].map(Number),
  curly,
});

/** Hairdos in blocks, without those that a cloth covers. */
const CUTS: Record<Exclude<HairdoName, 'bald' | 'headscarf' | 'turban'>, Cut> = {
  bob: cut(8, '83222338'),
  pixie: cut(7, '54323334'),
  sidePart: cut(6, '43222334'),
  quiff: cut(6, '32222223'),
  slick: cut(6, '32222223'),
  buzz: cut(5, '32222223'),
  windswept: cut(7, '53423434'),
  wreath: cut(6, '40000004'),
  straight: cut(18, '83222238'),
  fringe: cut(15, '83333338'),
  waves: cut(16, '84322348', true),
  curtains: cut(8, '84322348'),
  ponytail: cut(15, '43222234'),
  bun: cut(6, '43222234'),
  twoBuns: cut(6, '43222234'),
  plaits: cut(14, '83222238'),
  afro: cut(8, '43333334', true),
  curlyLong: cut(15, '84333348', true),
  curlyShort: cut(7, '43333334', true),
  locs: cut(13, '83333338', true),
  braids: cut(16, '83222238', true),
  beanie: cut(8, '73333337'),
};

/** The front of each garment, in the letters of `Clothes.front`. */
const FRONTS: Record<Garment, string[]> = {
  turtleneck: ['dddddddd', '........'],
  tee: ['..ssss..', '........'],
  hoodie: ['.dssssd.', '..d22d..', '...22...', '........'],
  shirt: ['.2.ss.2.', '...22...', '...dd...'],
  blazer: ['.d2222d.', '.dd22dd.', '..d22d..', '...22...', '...dd...'],
  scarf: ['22222222', '22222222', '....22..', '....22..', '....22..', '....22..', '........'],
  dungarees: ['.2ssss2.', '22.22.22', '22.22.22', '2......2', '2......2', '........'],
  vneck: ['.2ssss2.', '..2ss2..', '...22...', '........'],
  wrap: ['..sss2..', '..ss2...', '..s2....', '..2.....', '........', '22222222', '........'],
  cloak: ['22222222', '..d22d..', '..d22d..', '..d..d..'],
  headphones: ['2dssssd2', '.2dddd2.', '........'],
};

/** Converts a drawn person into the appearance that Minecraft shows. */
function appearanceInBlocks({ head, clothes, legwear }: Person): Appearance {
  const { hair, glasses, beard = 'none' } = head;
  const colour = fromHex(hair.colour);
  const cloth = fromHex(hair.cloth ?? hair.colour);
  const isCovered = hair.worn === 'headscarf' || hair.worn === 'turban';
  const isBare = isCovered || hair.worn === 'bald';
  const worn: Clothes = {
    colour: fromHex(clothes.colour),
    second: fromHex(clothes.second),
    front: FRONTS[clothes.kind],
    sleeve: clothes.kind === 'tee' ? 4 : 9,
  };
  return {
    skin: fromHex(head.skin),
    eyes: fromHex(head.eyes.iris),
    brows: fromHex(head.brows.colour),
    lips: head.lips?.line ? fromHex(head.lips.line) : undefined,
    cheeks: !head.muzzle && beard === 'none',
    muzzle: head.muzzle ? fromHex(head.muzzle) : undefined,
    hair: isBare ? undefined : { colour, ...CUTS[hair.worn as keyof typeof CUTS] },
    hat:
      isCovered || hair.worn === 'beanie'
        ? { colour: cloth, wrapped: hair.worn === 'headscarf' }
        : undefined,
    beard:
      beard === 'none'
        ? undefined
        : { colour, kind: beard === 'moustache' || beard === 'stubble' ? beard : 'full' },
    glasses: glasses && glasses.kind !== 'none' ? fromHex(glasses.frame) : undefined,
    ears:
      head.ears && head.ears !== 'none'
        ? { colour, inside: fromHex(mix(hair.colour, '#F6B8A8', 0.6)) }
        : undefined,
    clothes: worn,
    trousers: fromHex(legwear.trousers),
    skirt: legwear.skirt ? fromHex(legwear.skirt) : undefined,
    socks: fromHex(legwear.socks.near),
    shoes: fromHex(legwear.boots),
  };
}

export const drawInBlocks = (person: Person, variant: SkinVariant): Sheet =>
  drawSkin(appearanceInBlocks(person), variant);
