/*
 * Offers a short tour of the desktop room and leads the user through its steps. The store holds
 * the current tour, and the guide is drawn from it for as long as there is one. Accepting the
 * offer opens the companion's chat, the next steps point at the button for the room, and finishing
 * opens the room itself.
 */
import { type Message, msg } from '#shared/i18n/message';
import { Button } from '../../components/Button';
import { useT } from '../../i18n/lang';
import { useCompanion } from '../../stores/companions';
import { useHasRooms } from '../../stores/kezlinkStore';
import { useUiStore } from '../../stores/uiStore';
import { useCalm, useCalmMoment, useHasTime } from '../../tour/calm';
import { BESIDE_PARTY, Guide, useClosing } from '../../tour/Guide';
import { openKezlink } from '../flows/moves';
import {
  acceptTour,
  endTour,
  offerRoomTour,
  putOffTour,
  showInTour,
  type Tour,
  useRoomTourStore,
} from './tourOffer';

const FIRST_LOOK_MS = 12_000;
const HOME = ['home'] as const;

/**
 * The keys must match the values they are looked up by: `new` and `existing` are audiences,
 * `button` and `room` are steps after the offer.
 */
const LINES = {
  new: msg("Hey, it's me again! Got a minute? I want to show you one more thing."),
  existing: msg("Hey! Remember me? I'm back! Let me show you something cool we just added."),
  button: msg(
    'This is RazodAdad. {name} can move onto your desktop and live there, right on your wallpaper.',
  ),
  room: msg("{name} gets a room there that you can decorate together. Let's go see!"),
} satisfies Record<string, Message>;

const BUTTON = { targets: ['kezlink-btn'] };

/** The guide shows where the desktop room is, a day after the first run at the earliest. */
export default function RoomTour() {
  const tour = useRoomTourStore((state) => state.tour);
  useCalmMoment(useHasRooms() && !tour, useCalm(HOME), FIRST_LOOK_MS, offerRoomTour);
  return tour && <Steps {...tour} />;
}

function Steps({ step, characterId, audience }: Tour) {
  const t = useT();
  const name = useCompanion(characterId)?.name;
  const [isClosing, close] = useClosing();
  const isAtHome = useHasTime(HOME);
  if (step === 'offer') {
    // Only the offer is tied to the home view. It disappears elsewhere but the tour stays in the
    // store, so it can show again.
    if (!isAtHome) return null;
    return (
      <Guide
        step={step}
        pointer={BESIDE_PARTY}
        isAside
        text={t(LINES[audience])}
        isClosing={isClosing}
      >
        <Button
          kind="secondary"
          onClick={() => {
            acceptTour();
            useUiStore.getState().navigate({ kind: 'chat', characterId });
          }}
        >
          {t('Sure')}
        </Button>
        <Button kind="quiet" onClick={() => close(putOffTour)}>
          {t('Not now')}
        </Button>
      </Guide>
    );
  }
  // Runs through `close` after the last step, and ends the tour as completed before opening the
  // room. Skipping ends it as dropped and opens nothing.
  const complete = () => {
    endTour('completed');
    void openKezlink(characterId, 'tour');
  };
  return (
    <Guide
      step={step}
      isClosing={isClosing}
      pointer={BUTTON}
      text={t(LINES[step], { name: name ?? t('them') })}
      onNext={() => (step === 'button' ? showInTour('room') : close(complete))}
      onSkip={() => close(() => endTour('dropped'))}
    />
  );
}
