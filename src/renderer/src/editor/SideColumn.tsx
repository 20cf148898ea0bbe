import { Button } from '../components/Button';
import { FloatBar } from '../components/FloatBar';
import { UserIcon } from '../components/icons';
import { useT } from '../i18n/lang';
import { BagIcon, ChairIcon, HouseIcon, LightIcon, RollerIcon, WidgetsIcon } from '../room/icons';
import { openPanel, selectItem, shownPanel, useEditorStore, useRoom } from './editorStore';
import { LoginCard } from './LoginCard';
import { PANEL_IDS, PANEL_NAMES, type PanelId } from './panelNames';
import { PANELS } from './panels';
import { SetupCard } from './SetupCard';
import styles from './SideColumn.module.css';
import { editableSlots, groupSlots } from './slots';
import { usePanelSide, useSettledPanelSide } from './stage/usePanelSide';

const ICONS = {
  avatar: UserIcon,
  room: HouseIcon,
  fabrics: RollerIcon,
  furniture: ChairIcon,
  items: BagIcon,
  misc: WidgetsIcon,
  lighting: LightIcon,
};

/** The panels at the edge. They are hidden while the user carries an item. */
export function SideColumn() {
  const isCarrying = useEditorStore(({ carried }) => carried?.phase === 'lifted');
  const isGuided = useEditorStore(({ guide }) => guide !== null);
  const asksLogin = useEditorStore(({ login }) => login !== null);
  useSettledPanelSide();
  const side = usePanelSide();
  return (
    <div
      className={styles.column}
      data-side={side}
      data-away={isCarrying || undefined}
      inert={isCarrying}
    >
      {asksLogin ? <LoginCard /> : isGuided ? <SetupCard /> : <Panels />}
    </div>
  );
}

/** Returns the panels that have something to choose in this room. */
function usePanels(): PanelId[] {
  const { manifest, state } = useRoom();
  const slots = editableSlots(manifest, state);
  return PANEL_IDS.filter((panel) => {
    if (panel === 'fabrics' || panel === 'furniture') {
      return groupSlots(slots, panel, manifest).length > 0;
    }
    return panel !== 'items' || manifest.components.some(({ slot }) => slot === 'item');
  });
}

function Panels() {
  const t = useT();
  const open = useEditorStore(shownPanel);
  const panels = usePanels();
  if (panels.length === 0) return null;
  return (
    <>
      <FloatBar vertical aria-label={t('Room')}>
        {panels.map((panel) => (
          <RailTile key={panel} panel={panel} isOpen={panel === open} />
        ))}
      </FloatBar>
      {open && <Panel id={open} />}
    </>
  );
}

function RailTile({ panel, isOpen }: { panel: PanelId; isOpen: boolean }) {
  const t = useT();
  const Icon = ICONS[panel];
  return (
    <Button
      kind="quiet"
      icon={<Icon size={22} />}
      aria-label={t(PANEL_NAMES[panel])}
      aria-pressed={isOpen}
      // The tip would cover the panel's title, which says the same.
      title={isOpen ? '' : undefined}
      data-tip-at="beside"
      data-opens={panel}
      onClick={() => {
        if (panel !== 'items') selectItem(null);
        openPanel(isOpen ? null : panel);
      }}
    />
  );
}

function Panel({ id }: { id: PanelId }) {
  const t = useT();
  const name = t(PANEL_NAMES[id]);
  const Content = PANELS[id];
  return (
    <section key={id} className={styles.panel} aria-label={name}>
      <h2>{name}</h2>
      <Content />
    </section>
  );
}
