import { useT } from '../../../i18n/lang';
import { commaList } from '../../../i18n/sentences';
import { CompanionDialog } from '../../CompanionDialog';
import dialogs from '../../GameDialogs.module.css';
import { useLan } from '../lan';
import { Steps } from './KezProfileSteps';

interface ModdedHostDialogProps {
  characterId: string;
  message: string;
  onClose: () => void;
}

/** Says that the world requires mods, and suggests one that companions can join. */
export default function ModdedHostDialog({ characterId, message, onClose }: ModdedHostDialogProps) {
  const t = useT();
  const lan = useLan();
  const loader = fabricLike(message, lan?.kind === 'open' ? lan.host.client : undefined);
  const mods = loader ? namedMods(message) : [];
  return (
    <CompanionDialog
      title={t('This world needs mods')}
      characterId={characterId}
      news={
        loader
          ? t(
              '{name} could not get into this world. It runs {loader} with other mods, and some mods only let in players who have them installed too.',
              { loader },
            )
          : t(
              '{name} was turned away by this world. It runs Forge or NeoForge, and it only lets in players who have the same mods installed.',
            )
      }
      cancel={null}
      confirm={t('Got it')}
      onCancel={onClose}
      onConfirm={onClose}
    >
      {mods.length > 0 && (
        <p className={dialogs.hint}>
          {t('The world asked for these mods: {mods}.', { mods: commaList(...mods) })}
        </p>
      )}
      <Steps
        steps={[
          t(
            'Open a world from the Kez profile in the Minecraft Launcher, open it to LAN, and press Launch again.',
          ),
          loader
            ? t(
                "Or play this world without the mods that add content. Map mods count too: Xaero's Minimap and World Map make a world require them.",
              )
            : t(
                'If you host the modded world yourself, Kez can join it once the mods are not required on the client.',
              ),
        ]}
      />
      <p className={dialogs.hint}>
        {t(
          'Kez joins as a normal Minecraft client, so it cannot load a world that requires mods. Your world stays exactly as it is, Kez just cannot get in.',
        )}
      </p>
    </CompanionDialog>
  );
}

/** Returns the world's mod loader if it is Fabric or Quilt; `null` for Forge and its relatives. */
export function fabricLike(message: string, client?: string): 'Fabric' | 'Quilt' | null {
  if (client === 'fabric') return 'Fabric';
  if (client === 'quilt') return 'Quilt';
  const names = (words: RegExp) => words.test(message);
  if (!names(/\b(fabric|quilt)\b/i) || names(/\b(forge|neoforge|fml)\b/i)) return null;
  return !client && names(/\bquilt\b/i) ? 'Quilt' : 'Fabric';
}

/** Returns the mods named in a rejection. */
export function namedMods(message: string): string[] {
  const [, list = ''] = /The mods it names: (.*?)\.?\s*$/s.exec(message) ?? [];
  return list
    .split(',')
    .map((name) => name.trim())
    .filter((name) => /^[a-z0-9_.-]{2,64}$/.test(name))
    .slice(0, 6);
}
