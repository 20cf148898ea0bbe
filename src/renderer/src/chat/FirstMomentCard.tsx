import { useEffect } from 'react';
import { Button } from '../components/Button';
import { useT } from '../i18n/lang';
import { markShown, useFirstMomentStore } from '../tour/firstMomentStore';
import { useChat } from './chatStore';
import styles from './FirstMomentCard.module.css';
import { OFFERS, runFirstMomentAction } from './offers';

interface CardProps {
  characterId: string;
  name: string;
}

/** Activities that a new user's first companion offers after her greeting. */
export function FirstMomentCard(props: CardProps) {
  const { characterId } = props;
  const isReady = useFirstMomentStore(
    (state) => state.status === 'ready' && state.characterId === characterId,
  );
  const isTyping = useChat(characterId, ({ doing }) => doing !== null);
  return <div role="status">{isReady && !isTyping && <Offers {...props} />}</div>;
}

function Offers({ characterId, name }: CardProps) {
  const t = useT();
  const offers = useFirstMomentStore((state) => state.offers);
  useEffect(markShown, []);
  return (
    <section aria-label={name} className={styles.card}>
      <div className={styles.tiles}>
        {offers.map((id) => {
          const offer = OFFERS[id];
          return (
            offer && (
              <button
                key={id}
                type="button"
                className={styles.tile}
                onClick={() => runFirstMomentAction(characterId, id)}
              >
                <span className={styles.picture}>{offer.picture}</span>
                {t(offer.label)}
              </button>
            )
          );
        })}
      </div>
      <Button kind="quiet" size="sm" onClick={() => runFirstMomentAction(characterId, 'dismiss')}>
        {t('Not now')}
      </Button>
    </section>
  );
}
