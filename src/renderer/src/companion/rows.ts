import type { ComponentType } from 'react';
import { isAvailable } from '#shared/games/catalogue';
import type { RowKey } from './access';
import { AboutRow } from './rows/AboutRow';
import { AvatarRow } from './rows/AvatarRow';
import { CardImageRow } from './rows/CardImageRow';
import { ChessRow } from './rows/ChessRow';
import { DesktopRoomRow } from './rows/DesktopRoomRow';
import { DstRow } from './rows/DstRow';
import { FloatingAvatarRow } from './rows/FloatingAvatarRow';
import { IdleLinesRow } from './rows/IdleLinesRow';
import { IntroRow } from './rows/IntroRow';
import { KnowledgeRow } from './rows/KnowledgeRow';
import { OthersHearRow } from './rows/OthersHearRow';
import { PersonaRow } from './rows/PersonaRow';
import { PublicRow } from './rows/PublicRow';
import { ResetMemoryRow } from './rows/ResetMemoryRow';
import { RoomRow } from './rows/RoomRow';
import { SkinRow } from './rows/SkinRow';
import { UnbindRow } from './rows/UnbindRow';
import { VoiceRow } from './rows/VoiceRow';

/** The rows of a companion's page. `access.ts` sets the tab of each, and who can see it. */
export const ROWS: Partial<Record<RowKey, ComponentType>> = {
  card_image: CardImageRow,
  avatar: AvatarRow,
  floating_avatar: FloatingAvatarRow,
  about: AboutRow,
  persona: PersonaRow,
  knowledge: KnowledgeRow,
  public: PublicRow,
  reset_memory: ResetMemoryRow,
  unbind: UnbindRow,
  skin: SkinRow,
  chess: ChessRow,
  ...(isAvailable('dontstarve') && { dst: DstRow }),
  voice: VoiceRow,
  others_hear: OthersHearRow,
  desktop_room: DesktopRoomRow,
  room: RoomRow,
  idle_lines: IdleLinesRow,
  intro: IntroRow,
};
