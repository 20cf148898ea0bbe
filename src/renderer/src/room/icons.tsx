import {
  Armchair,
  Ban,
  Brush,
  Calendar,
  Clock,
  House,
  LogOut,
  type LucideIcon,
  MessageCircle,
  MessageCircleOff,
  Minus,
  Moon,
  PaintRoller,
  ShoppingBag,
  Sun,
  TextAlignCenter,
  TextAlignEnd,
  TextAlignStart,
  TrianglesCenterlineDashedVertical,
  Type,
  Undo2,
} from 'lucide-react';
import type { RoomWidget, WidgetKind } from '#shared/rooms/widgets/widget';
import { Drawing, type IconProps, STROKE } from '../components/icons';

const outline = (Glyph: LucideIcon) =>
  function Icon({ size = 18 }: IconProps) {
    return <Glyph size={size} strokeWidth={STROKE} />;
  };

export const UndoIcon = outline(Undo2);
export const AutoIcon = outline(Clock);
export const DayIcon = outline(Sun);
export const NightIcon = outline(Moon);
export const MirrorIcon = outline(TrianglesCenterlineDashedVertical);
export const MinusIcon = outline(Minus);
export const NoneIcon = outline(Ban);
export const BagIcon = outline(ShoppingBag);
export const HouseIcon = outline(House);
export const RollerIcon = outline(PaintRoller);
export const ChairIcon = outline(Armchair);
export const BrushIcon = outline(Brush);
export const BubbleIcon = outline(MessageCircle);
export const BubbleOffIcon = outline(MessageCircleOff);
export const MoveOutIcon = outline(LogOut);

export function DuskIcon({ size }: IconProps) {
  return (
    <Drawing size={size}>
      <path d="M2 18h20M6.5 18a5.5 5.5 0 0 1 11 0M12 5v3M4.2 9.2l2.1 2.1M19.8 9.2l-2.1 2.1" />
    </Drawing>
  );
}

/** The icon for an empty choice. */
export function NothingIcon({ size }: IconProps) {
  return (
    <Drawing size={size}>
      <path d="M12 3v5M12 16v5M3 12h5M16 12h5M5.5 5.5h0M18.5 5.5h0M18.5 18.5h0" />
    </Drawing>
  );
}

export function WidgetsIcon({ size }: IconProps) {
  return (
    <Drawing size={size}>
      <rect x="3" y="3" width="7.5" height="7.5" rx="1.8" />
      <rect x="13.5" y="3" width="7.5" height="7.5" rx="1.8" />
      <rect x="3" y="13.5" width="7.5" height="7.5" rx="1.8" />
      <circle cx="17.25" cy="17.25" r="3.75" />
    </Drawing>
  );
}

export function LightIcon({ size }: IconProps) {
  return (
    <Drawing size={size}>
      <Sun size={24} strokeWidth={STROKE} />
      <path d="M12 8a4 4 0 0 1 0 8Z" fill="currentColor" stroke="none" />
    </Drawing>
  );
}

function ProgressIcon({ size }: IconProps) {
  return (
    <Drawing size={size}>
      <rect x="2" y="8" width="20" height="8" rx="4" />
      <path d="M6 12h5" strokeWidth={2.6} />
    </Drawing>
  );
}

const KIND_ICONS = {
  clock: outline(Clock),
  date: outline(Calendar),
  text: outline(Type),
  progress: ProgressIcon,
} satisfies Record<WidgetKind, unknown>;

export function KindIcon({ kind, size = 22 }: IconProps & { kind: WidgetKind }) {
  const Icon = KIND_ICONS[kind];
  return <Icon size={size} />;
}

const ALIGN_ICONS = { left: TextAlignStart, center: TextAlignCenter, right: TextAlignEnd };

export function AlignIcon({ align, size = 16 }: IconProps & { align: RoomWidget['align'] }) {
  const Glyph = ALIGN_ICONS[align];
  return <Glyph size={size} strokeWidth={STROKE} />;
}
