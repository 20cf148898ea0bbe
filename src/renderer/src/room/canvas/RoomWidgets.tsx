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
  /** The display's size, in pixels. */
  width: number;
  height: number;
  /** Whether the clock is running. */
  running: boolean;
  clock: () => Date;
  /** Set while the widgets are being edited. */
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
  const periodLabel = period && <span className={styles.period}>{period}</span>;
  return (
    <>
      <div>
        {periodFirst && periodLabel}
        {time}
        {!periodFirst && periodLabel}
      </div>
      {widget.date && <div className={styles.date}>{formatDate(now, widget.date, locale)}</div>}
    </>
  );
}

function Progress({ widget, now, locale }: BodyProps<'progress'>) {
  const t = useT();
  const progress = spanProgress(now, widget.span);
  return (
    <div className={styles.progress}>
      <div className={styles.labels}>
        <span>{widget.span === 'year' ? now.getFullYear() : t('Today')}</span>
        <span>{formatPercent(progress, locale)}</span>
      </div>
      <div className={styles.track}>
        <div className={styles.bar} style={{ width: `${Math.floor(progress * 100)}%` }} />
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

/** Whether a text colour is light, so that it needs a dark shadow. */
function isLight(colour: string) {
  const [r, g, b] = hexToRgb(colour) ?? [0, 0, 0];
  return (0.2126 * r + 0.7152 * g + 0.0722 * b) / 255 > 0.45;
}

/** How far to shift a widget for its alignment, in percent of its width. */
const ALIGN_SHIFT = { left: 0, center: -50, right: -100 };

/** Clocks, dates and texts on the room's wall. */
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
        const style: CSSProperties = {
          left: x * width,
          top: y * height,
          translate: `${ALIGN_SHIFT[align]}% -50%`,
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
            style={style}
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
