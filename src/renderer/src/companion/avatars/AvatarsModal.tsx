import { Button } from '../../components/Button';
import { ModalFooter, ModalShell } from '../../components/ModalShell';
import { useT } from '../../i18n/lang';
import { AvatarLibraryPicker } from './AvatarLibraryPicker';
import { AvatarLibraryTiles } from './AvatarLibraryTiles';

interface AvatarsModalProps {
  characterId: string;
  /** The user owns the companion and can manage her avatars. */
  manage: boolean;
  onClose: () => void;
}

/** The avatars of a companion in the hosted library. */
export function AvatarsModal({ characterId, manage, onClose }: AvatarsModalProps) {
  const t = useT();
  return (
    <ModalShell title={t('Avatars')} width={640} scrimClose onClose={onClose}>
      {manage ? (
        <AvatarLibraryTiles characterId={characterId} />
      ) : (
        <AvatarLibraryPicker characterId={characterId} />
      )}
      <ModalFooter>
        <Button onClick={onClose}>{t('Done')}</Button>
      </ModalFooter>
    </ModalShell>
  );
}
