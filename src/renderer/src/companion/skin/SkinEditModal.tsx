import type { Character } from '#shared/character';
import { Button } from '../../components/Button';
import { ModalFooter, ModalShell } from '../../components/ModalShell';
import { useT } from '../../i18n/lang';
import { SkinEditor } from './SkinEditor';

interface SkinEditModalProps {
  companion: Character;
  onClose: () => void;
}

/** Changes how a companion looks in Minecraft. */
export function SkinEditModal({ companion, onClose }: SkinEditModalProps) {
  const t = useT();
  return (
    <ModalShell title={t('Minecraft skin')} width={720} scrimClose onClose={onClose}>
      <SkinEditor companion={companion} compact />
      <ModalFooter>
        <Button kind="secondary" onClick={onClose}>
          {t('Done')}
        </Button>
      </ModalFooter>
    </ModalShell>
  );
}
