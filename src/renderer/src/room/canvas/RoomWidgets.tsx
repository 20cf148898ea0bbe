import type { CSSProperties } from 'react';
import { hexToRgb } from '#shared/rooms/colour';
import { widgetFont } from '#shared/rooms/widgets/fonts';
import {
  clockFormatOf,
  clockParts,
  formatDate,
  formatPercent,
  spanProgress,
} from '#shared/rooms/widgets/text';
import type { RoomWidget } from '#shared/rooms/widgets/widget';
import { useLangStore, useT } from '../../i18n/lang';
import type { WidgetEdit } from './props';
import styles from './RoomWidgets.module.css';
import './widgetFonts.css';
import { useWidgetNow } from './widgetClock';
import { widgetLocale } from './widgetLocale';

interface RoomWidgetsProps {
  widgets: readonly RoomWidget[];
  /** Of the display, in pixels. */
  width: number;
  height: number;
  /** Whether their clock moves. */
  running: boolean;
  clock: () => Date;
  /** Given while they are being edited. */
  edit?: WidgetEdit;
}

interface BodyProps<Kind extends RoomWidget['kind'] = RoomWidget['kind']> {
  widget: Extract<RoomWidget, { kind: Kind }>;
  now: Date;
  locale: string;
  isEditing: boolean;
}

function Clock({ widget, now, locale }: BodyProps<'clock'>) {
  const { time, period, periodFirst } = clockParts(now, clockFormatOf(widget), locale);
  const half = period && <span className={styles.period}>{period}</span>;
  return (
    <>
      <div>
        {periodFirst && half}
        {time}
        {!periodFirst && half}
      </div>
      {widget.date && <div className={styles.date}>{formatDate(now, widget.date, locale)}</div>}
    </>
  );
}

function Progress({ widget, now, locale }: BodyProps<'progress'>) {
  const t = useT();
  const passed = spanProgress(now, widget.span);
  return (
    <div className={styles.progress}>
      <div className={styles.labels}>
        <span>{widget.span === 'year' ? now.getFullYear() : t('Today')}</span>
        <span>{formatPercent(passed, locale)}</span>
      </div>
      <div className={styles.track}>
        <div className={styles.bar} style={{ width: `${Math.floor(passed * 100)}%` }} />
      </div>
    </div>
  );
}

function Body(props: BodyProps) {
  const t = useT();
  const { widget, now, locale, isEditing } = props;
  switch (widget.kind) {
    case 'clock':
      return <Clock {...props} widget={widget} />;
    case 'date':
      return formatDate(now, widget.date, locale);
    case 'text':
      if (widget.text || !isEditing) return widget.text;
      return <em className={styles.empty}>{t('Your text here')}</em>;
    case 'progress':
      return <Progress {...props} widget={widget} />;
  }
}

/** Light text needs a dark shadow to be read on any wall. */
function isLight(colour: string) {
  const [r, g, b] = hexToRgb(colour) ?? [0, 0, 0];
  return (0.2126 * r + 0.7152 * g + 0.0722 * b) / 255 > 0.45;
}

/** How much of its width lies left of the point that it is placed by. */
const BEFORE = { left: 0, center: -50, right: -100 };

/** Clocks, dates and words on the wall. */
export function RoomWidgets({ widgets, width, height, running, clock, edit }: RoomWidgetsProps) {
  const now = useWidgetNow(widgets, running, clock);
  const lang = useLangStore((state) => state.lang);
  const locale = widgetLocale(lang);
  if (widgets.length === 0 || !(width > 0 && height > 0)) return null;
  return (
    <div className={styles.layer} data-room-widgets>
      {widgets.map((widget) => {
        const { id, kind, align, color } = widget;
        const { x, y } = edit?.moving?.id === id ? edit.moving : widget;
        const look: CSSProperties = {
          left: x * width,
          top: y * height,
          translate: `${BEFORE[align]}% -50%`,
          fontFamily: widgetFont(widget.font, lang),
          fontSize: (widget.size / 1000) * height,
          fontWeight: widget.weight,
          color,
          opacity: widget.opacity,
          textAlign: align,
        };
        return (
          <div
            key={id}
            className={styles.widget}
            style={look}
            data-widget-id={id}
            data-widget-kind={kind}
            data-shadow={widget.shadow ? (isLight(color) ? 'dark' : 'light') : undefined}
            data-selected={edit?.selected === id || undefined}
          >
            <Body widget={widget} now={now} locale={locale} isEditing={edit !== undefined} />
          </div>
        );
      })}
    </div>
  );
}
