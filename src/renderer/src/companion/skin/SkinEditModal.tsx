import { useState } from 'react';
import type { Character } from '#shared/character';
import { Button } from '../../components/Button';
import { ModalFooter, ModalShell } from '../../components/ModalShell';
import { useT } from '../../i18n/lang';
import { SkinEditor } from './SkinEditor';

interface SkinEditModalProps {
  companion: Character;
  onClose: () => void;
}

/** A dialog to change a companion's skin and name in Minecraft. */
export function SkinEditModal({ companion, onClose }: SkinEditModalProps) {
  const t = useT();
  const [isUnsaved, setUnsaved] = useState(false);
  return (
    <ModalShell title={t('Minecraft skin')} width={720} scrimClose onClose={onClose}>
      <SkinEditor companion={companion} compact onUnsaved={setUnsaved} />
      <ModalFooter>
        <Button kind={isUnsaved ? 'quiet' : 'secondary'} onClick={onClose}>
          {isUnsaved ? t('Cancel') : t('Done')}
        </Button>
      </ModalFooter>
    </ModalShell>
  );
}
