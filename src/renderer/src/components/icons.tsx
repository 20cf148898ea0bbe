import {
  ArrowRight,
  Captions,
  Check,
  ChevronDown,
  ChevronUp,
  CircleAlert,
  CloudLightning,
  CloudRain,
  Coins,
  Copy,
  Ellipsis,
  FilePlus,
  FileText,
  Flag,
  FlipHorizontal2,
  Gamepad2,
  Globe,
  Handshake,
  HeadphoneOff,
  Headphones,
  Image,
  Info,
  Languages,
  LayoutGrid,
  Leaf,
  Lock,
  LockOpen,
  type LucideIcon,
  Maximize,
  Mic,
  MicOff,
  Minimize,
  Monitor,
  MonitorOff,
  MonitorUp,
  Mouse,
  MousePointerClick,
  Move,
  Pause,
  Pencil,
  Phone,
  PhoneOff,
  Play,
  Plus,
  Reply,
  RotateCw,
  Search,
  Send,
  Settings2,
  Snowflake,
  Sparkle,
  Sprout,
  Square,
  Star,
  Sun,
  Thermometer,
  Trash2,
  Upload,
  UserRound,
  Volume2,
  VolumeX,
  Wind,
  X,
} from 'lucide-react';
import { createElement, type ReactNode, useId } from 'react';

export interface IconProps {
  /** In pixels. */
  size?: number;
}

/** The line width of icons, in 24ths of their size. */
export const STROKE = 1.7;

const outline = (Glyph: LucideIcon, usual: number) =>
  function Icon({ size = usual }: IconProps) {
    return <Glyph size={size} strokeWidth={STROKE} />;
  };

const filled = (Glyph: LucideIcon, usual: number) =>
  function Icon({ size = usual }: IconProps) {
    return <Glyph size={size} strokeWidth={STROKE} fill="currentColor" />;
  };

export const RosterIcon = outline(LayoutGrid, 22);
export const PlusIcon = outline(Plus, 18);
export const SearchIcon = outline(Search, 18);
export const CloseIcon = outline(X, 18);
export const SettingsIcon = outline(Settings2, 20);
export const UploadIcon = outline(Upload, 24);
export const FileTextIcon = outline(FileText, 16);
export const NotePlusIcon = outline(FilePlus, 16);
export const PencilIcon = outline(Pencil, 14);
export const TrashIcon = outline(Trash2, 14);
export const StarIcon = filled(Sparkle, 22);
export const RefreshIcon = outline(RotateCw, 16);
export const CompassIcon = outline(Globe, 22);
export const UserIcon = outline(UserRound, 18);
export const PhoneIcon = outline(Phone, 18);
export const PauseIcon = outline(Pause, 16);
export const PlayIcon = filled(Play, 14);
export const StopIcon = filled(Square, 14);
export const DotsIcon = filled(Ellipsis, 16);
export const PhoneOffIcon = outline(PhoneOff, 22);
export const MicIcon = outline(Mic, 22);
export const MicOffIcon = outline(MicOff, 22);
export const HeadphonesIcon = outline(Headphones, 22);
export const HeadphonesOffIcon = outline(HeadphoneOff, 22);
export const MountainIcon = outline(Image, 22);
export const SendIcon = outline(Send, 18);
export const CheckIcon = outline(Check, 16);
export const CopyIcon = outline(Copy, 16);
export const ReplyIcon = outline(Reply, 16);
export const ScreenShareIcon = outline(MonitorUp, 22);
export const ScreenShareOffIcon = outline(MonitorOff, 22);
export const FullscreenIcon = outline(Maximize, 16);
export const ExitFullscreenIcon = outline(Minimize, 16);
export const AlertIcon = outline(CircleAlert, 18);
export const InfoIcon = outline(Info, 16);
export const CaptionsIcon = outline(Captions, 16);
export const MoveIcon = outline(Move, 16);
export const LockIcon = outline(Lock, 16);
export const LockOpenIcon = outline(LockOpen, 16);
export const FavouriteIcon = outline(Star, 16);
export const FavouriteSetIcon = filled(Star, 16);
export const FlipIcon = outline(FlipHorizontal2, 16);
export const DrawIcon = outline(Handshake, 16);
export const FlagIcon = outline(Flag, 16);
export const VolumeIcon = outline(Volume2, 18);
export const VolumeOffIcon = outline(VolumeX, 18);
export const LanguageIcon = outline(Languages, 18);
export const MouseIcon = outline(Mouse, 16);
export const MonitorIcon = outline(Monitor, 18);
export const ClickIcon = outline(MousePointerClick, 18);
export const ThermometerIcon = outline(Thermometer, 16);
export const SunIcon = outline(Sun, 16);
export const RainIcon = outline(CloudRain, 16);
export const LightningIcon = outline(CloudLightning, 16);
export const SnowIcon = outline(Snowflake, 16);
export const WindIcon = outline(Wind, 16);
export const SpringIcon = outline(Sprout, 16);
export const FallIcon = outline(Leaf, 16);
export const GoldIcon = outline(Coins, 16);

const TURN = { right: 0, left: 180, up: -90, down: 90 } as const;

export function ArrowIcon({ size = 16, dir = 'right' }: IconProps & { dir?: keyof typeof TURN }) {
  return <ArrowRight size={size} strokeWidth={STROKE} style={{ rotate: `${TURN[dir]}deg` }} />;
}

export const ChevronIcon = ({ size = 18, dir }: IconProps & { dir: 'up' | 'down' }) =>
  createElement(dir === 'up' ? ChevronUp : ChevronDown, { size, strokeWidth: STROKE });

/** A frame for icons that the icon set lacks. */
export function Drawing({ size = 18, children }: IconProps & { children: ReactNode }) {
  return (
    <svg
      width={size}
      height={size}
      viewBox="0 0 24 24"
      fill="none"
      stroke="currentColor"
      strokeWidth={STROKE}
      strokeLinecap="round"
      strokeLinejoin="round"
      aria-hidden="true"
    >
      {children}
    </svg>
  );
}

export function SparkleIcon({ size = 14 }: IconProps) {
  return (
    <Drawing size={size}>
      <Sparkle x={0} y={4} size={19} fill="currentColor" />
      <Sparkle x={14} y={0} size={10} fill="currentColor" opacity={0.6} />
    </Drawing>
  );
}

/** Two overlapping portraits. */
export function AvatarsIcon({ size = 16 }: IconProps) {
  return (
    <Drawing size={size}>
      <path d="M7 2h13a2 2 0 0 1 2 2v14" />
      <rect x="2" y="6" width="16" height="16" rx="2" />
      <circle cx="10" cy="12.5" r="2.5" />
      <path d="M5 22a5 4.5 0 0 1 10 0" />
    </Drawing>
  );
}

export function KezlinkIcon({ size = 18 }: IconProps) {
  return (
    <Drawing size={size}>
      <rect x="2" y="3" width="20" height="14" rx="2" />
      <path d="M12 17v4M8 21h8M8 17a4 4 0 0 1 8 0" />
      <circle cx="12" cy="8.8" r="2" />
    </Drawing>
  );
}

/** Two gamepads for playing together; `single` shows one, for small places. */
export function GamepadIcon({ size = 18, single = false }: IconProps & { single?: boolean }) {
  const behind = useId();
  if (single) return <Gamepad2 size={size} strokeWidth={1.4} />;
  return (
    <Drawing size={size}>
      <mask id={behind}>
        <path fill="#fff" d="M0 0h24v24H0z" />
        <Gamepad2 x={-1} y={5.5} size={19} fill="#000" stroke="#000" strokeWidth={6} />
      </mask>
      <g mask={`url(#${behind})`}>
        <Gamepad2 x={6.5} y={-1} size={17.5} strokeWidth={2.3} />
      </g>
      <Gamepad2 x={-1} y={5.5} size={19} strokeWidth={2.1} />
    </Drawing>
  );
}

const GRASS = ['#6fae45', '#5c9a39', '#7fbf52'];
const EARTH = ['#8a5f3c', '#77502f', '#996c47', '#694527'];

/** A block of grass, 16 by 16 pixels. */
export function MCBlock({ size = 30 }: IconProps) {
  const cells = Array.from({ length: 256 }, (_, i) => {
    const [x, y] = [i % 16, Math.floor(i / 16)];
    const chance = (x * x * 7 + y * y * 3 + x * y * 5 + x) % 13;
    const palette = y < 3 + (chance % 3) ? GRASS : EARTH;
    return (
      <rect
        key={`${x} ${y}`}
        x={x}
        y={y}
        width="1"
        height="1"
        fill={palette[chance % palette.length]}
      />
    );
  });
  return (
    <svg
      width={size}
      height={size}
      viewBox="0 0 16 16"
      shapeRendering="crispEdges"
      aria-hidden="true"
    >
      {cells}
    </svg>
  );
}
