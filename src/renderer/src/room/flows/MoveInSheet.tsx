import { type CSSProperties, useEffect, useEffectEvent, useRef, useState } from 'react';
import type { Character } from '#shared/character';
import { cardImageOrigin } from '#shared/portraits';
import { RoomAvatar } from '../../avatar/figure/RoomAvatar';
import { Button } from '../../components/Button';
import { useColorOf } from '../../components/CompanionPane';
import { ModalFooter, ModalShell } from '../../components/ModalShell';
import { useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { inProfile } from '../../link/profileStore';
import { useCompanion } from '../../stores/companions';
import { useDataStore } from '../../stores/dataStore';
import { movedInId, useResident } from '../../stores/kezlinkStore';
import type { FlowEntry } from '../../stores/places';
import styles from './MoveInSheet.module.css';
import { type MoveInPlan, pictureOf, planMoveIn } from './moveInPlan';
import { startKezlinkHost } from './moves';

interface MoveInSheetProps {
  characterId: string;
  /** She has no room yet, somebody else lives there, or it didn't work just now. */
  reason: 'first_room' | 'swap' | 'retry';
  entry: FlowEntry;
  onClose: () => void;
}

/** Asks whether a companion is to move onto the desktop. */
export default function MoveInSheet({ characterId, ...rest }: MoveInSheetProps) {
  const companion = useCompanion(characterId);
  return companion && <Sheet companion={companion} {...rest} />;
}

type SheetProps = Omit<MoveInSheetProps, 'characterId'> & { companion: Character };

function Sheet({ companion, reason, entry, onClose }: SheetProps) {
  const t = useT();
  const { id, name } = companion;
  const other = useOther(id);
  const [plan, setPlan] = useState<MoveInPlan | null>(null);
  const [isBusy, setBusy] = useState(false);
  const [error, setError] = useState(
    reason === 'retry' ? t('Could not move in. Try again.') : null,
  );
  const report = useReport({ companion, reason, entry, plan, isSwap: other !== null });

  const take = useEffectEvent((made: MoveInPlan) => {
    setPlan(made);
    report('shown', made);
    if (hasOwnPicture(companion, made)) {
      kez.track('razodadad_custom_image_notice_shown', { character_id: id });
    }
  });
  const fail = useEffectEvent(() => {
    setError(t('Could not open the room.'));
    report('shown');
  });
  const prepare = useEffectEvent(() => {
    // Her look takes a while to make: the sooner it begins, the sooner she is there.
    kez.kezlinkAnimaPrepare(id, 'move_in_sheet').catch(() => {});
    return planMoveIn(companion);
  });
  useEffect(() => {
    let isOver = false;
    prepare().then(
      (made) => isOver || take(made),
      () => isOver || fail(),
    );
    return () => {
      isOver = true;
    };
  }, []);

  async function moveIn({ firstRoom }: MoveInPlan): Promise<void> {
    setBusy(true);
    setError(null);
    let failure = 'save_failed';
    try {
      if (firstRoom) await inProfile(kez.kezlinkRoomSet(id, firstRoom));
      failure = 'start_failed';
      const options = { entry, firstRoom: firstRoom !== null, fresh: firstRoom !== null };
      const status = await startKezlinkHost(id, options);
      if (status.state === 'unsupported') failure = 'unsupported';
      if (movedInId(status) === null) throw new Error(`the room is ${status.state}`);
      report('confirmed');
      onClose();
    } catch {
      report('failed', plan, failure);
      setError(t('Could not move in. Try again.'));
      setBusy(false);
    }
  }

  const cancel = () => {
    report('dismissed');
    onClose();
  };
  // A picture that came later would push the buttons away.
  const isSeen = pictureOf(companion) !== null || (plan !== null && plan.look !== 'placeholder');
  return (
    <ModalShell
      title={t('Move {name} onto your desktop', { name })}
      width={420}
      picture={isSeen && <Figure companion={companion} />}
      onClose={isBusy ? undefined : cancel}
    >
      <div className={styles.words}>
        <p>
          <span className={styles.tag}>{t('Beta')}</span>{' '}
          {t('RazodAdad is a beta feature that puts {name} in a virtual space on your desktop.', {
            name,
          })}
        </p>
        {other !== null && (
          <p>
            {t('{other} moves out first. One companion lives on the desktop at a time.', { other })}
          </p>
        )}
        {plan && hasOwnPicture(companion, plan) && (
          <p>
            {t(
              '{name} uses a custom image, which may not look as good here. Characters made in Kez work best.',
              { name },
            )}
          </p>
        )}
      </div>
      <ModalFooter>
        {error && (
          <p className={styles.error} role="alert">
            {error}
          </p>
        )}
        <Button kind="quiet" disabled={isBusy} onClick={cancel}>
          {t('Not now')}
        </Button>
        <Button busy={isBusy} disabled={!plan} onClick={() => plan && void moveIn(plan)}>
          {isBusy ? t('Moving in') : t('Move in')}
        </Button>
      </ModalFooter>
    </ModalShell>
  );
}

/** The name of whoever has to move out first. */
function useOther(id: string): string | null {
  const t = useT();
  const resident = useResident();
  const characters = useDataStore((state) => state.characters);
  if (!resident || resident === id) return null;
  return characters.find((each) => each.id === resident)?.name ?? t('Companion');
}

/** She shows as a picture of the user's that nothing could be made of. */
const hasOwnPicture = (companion: Character, { look }: MoveInPlan) =>
  look === 'portrait' && cardImageOrigin(companion) === 'uploaded';

/** Her, as she will be seen in her room. */
function Figure({ companion }: { companion: Character }) {
  const { id, name, portrait_image } = companion;
  const hers = useColorOf(companion) ?? 'var(--accent)';
  return (
    <div className={styles.figure} style={{ '--hers': hers } as CSSProperties}>
      <RoomAvatar
        slot={{ height: 120, fps: 30, time: 'day' }}
        characterId={id}
        name={name}
        portrait={portrait_image}
        motion={false}
        isClose
      />
    </div>
  );
}

type Action = 'shown' | 'confirmed' | 'dismissed' | 'failed';
interface Facts extends Pick<SheetProps, 'companion' | 'reason' | 'entry'> {
  plan: MoveInPlan | null;
  isSwap: boolean;
}

/** Tells analytics what becomes of the question; of each kind of failure once. */
function useReport({ companion, reason, entry, plan: known, isSwap }: Facts) {
  const [openedAt] = useState(() => performance.now());
  const told = useRef(new Set<string>());
  return (action: Action, plan = known, failure?: string) => {
    const what = `${action} ${failure}`;
    if (told.current.has(what)) return;
    told.current.add(what);
    kez.track('kezlink_movein_sheet', {
      character_id: companion.id,
      action,
      reason,
      entry,
      swap: isSwap,
      preset: plan?.preset ?? null,
      preset_changed: false,
      pick_room: Boolean(plan?.firstRoom),
      plain_room: Boolean(plan?.firstRoom),
      packs_available: plan?.packs ?? 0,
      notice: 'beta_v1',
      ms_open: Math.round(performance.now() - openedAt),
      look_origin: cardImageOrigin(companion),
      custom_image_notice: plan !== null && hasOwnPicture(companion, plan),
      error_class: failure ?? null,
    });
  };
}
