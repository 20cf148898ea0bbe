import type { ReactNode } from 'react';
import { updateWidget } from '#shared/rooms/widgets/edits';
import {
  WIDGET_FONT_LABEL,
  WIDGET_FONT_STACK,
  WIDGET_SWATCHES,
  WIDGET_WEIGHT_LABEL,
} from '#shared/rooms/widgets/fonts';
import { formatDate } from '#shared/rooms/widgets/text';
import {
  DATE_PRESETS,
  type DatePreset,
  PROGRESS_SPANS,
  type RoomWidget,
  WIDGET_ALIGNS,
  WIDGET_FONTS,
  WIDGET_OPACITY_MIN,
  WIDGET_SIZE_MAX,
  WIDGET_SIZE_MIN,
  WIDGET_TEXT_MAX,
  WIDGET_WEIGHTS,
} from '#shared/rooms/widgets/widget';
import { Seg } from '../../components/Seg';
import { Slider } from '../../components/Slider';
import { Swatches } from '../../components/Swatches';
import { TextField } from '../../components/TextField';
import { useLangStore, useT } from '../../i18n/lang';
import { percentage } from '../../i18n/sentences';
import { widgetLocale } from '../../room/canvas/widgetLocale';
import { AlignIcon } from '../../room/icons';
import { CustomColour } from '../controls/CustomColour';
import { colourChoice } from '../controls/colourChoice';
import { SwitchRow } from '../controls/SwitchRow';
import { edit, endEditGesture } from '../editorStore';
import styles from './WidgetSettings.module.css';

const ALIGN_NAMES = { left: 'Align left', center: 'Center', right: 'Align right' } as const;
const SPAN_NAMES = { day: 'Today', year: 'This year' } as const;

type Change = (change: Record<string, unknown>, gesture?: string | null) => void;

/** The settings of a widget's content and style. */
export function WidgetSettings({ widget, name }: { widget: RoomWidget; name: string }) {
  const t = useT();
  const { id, font } = widget;
  const change: Change = (it, gesture) => edit((room) => updateWidget(room, id, it), gesture);
  const key = (setting: string) => `widget:${id}:${setting}`;
  const isPreset = WIDGET_SWATCHES.includes(widget.color);
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset is for a form
    <div role="group" aria-label={name} className={styles.settings}>
      <ContentSettings widget={widget} change={change} />
      <Field label={t('Font')}>
        <Seg
          fullWidth
          aria-label={t('Font')}
          value={font}
          onChange={(next) => change({ font: next })}
          options={WIDGET_FONTS.map((value) => ({
            value,
            name: t(WIDGET_FONT_LABEL[value]),
            label: <span style={{ fontFamily: WIDGET_FONT_STACK[value] }}>Aa</span>,
          }))}
        />
      </Field>
      <Field label={t('Weight')}>
        <Seg
          fullWidth
          aria-label={t('Weight')}
          value={`${widget.weight}`}
          onChange={(weight) => change({ weight: Number(weight) })}
          options={WIDGET_WEIGHTS.map((weight) => ({
            value: `${weight}`,
            name: t(WIDGET_WEIGHT_LABEL[weight]),
            label: (
              <span style={{ fontFamily: WIDGET_FONT_STACK[font], fontWeight: weight }}>Aa</span>
            ),
          }))}
        />
      </Field>
      <Field label={t('Color')}>
        <Swatches
          aria-label={t('Color')}
          value={widget.color}
          swatches={colourChoice(WIDGET_SWATCHES)}
          onPick={(color) => change({ color })}
        >
          <CustomColour
            value={widget.color}
            isActive={!isPreset}
            gesture={key('color')}
            onColour={(color, gesture) => change({ color }, gesture)}
          />
        </Swatches>
      </Field>
      <Slider
        labelled
        label={t('Size')}
        value={widget.size}
        min={WIDGET_SIZE_MIN}
        max={WIDGET_SIZE_MAX}
        onChange={(size) => change({ size }, key('size'))}
        onEnd={endEditGesture}
      />
      <Slider
        labelled
        label={t('Opacity')}
        value={Math.round(100 * widget.opacity)}
        min={Math.round(100 * WIDGET_OPACITY_MIN)}
        max={100}
        show={percentage(Math.round(100 * widget.opacity))}
        onChange={(opacity) => change({ opacity: opacity / 100 }, key('opacity'))}
        onEnd={endEditGesture}
      />
      <div className={styles.last}>
        <Seg
          aria-label={t('Alignment')}
          value={widget.align}
          onChange={(align) => change({ align })}
          options={WIDGET_ALIGNS.map((value) => ({
            value,
            name: t(ALIGN_NAMES[value]),
            label: <AlignIcon align={value} />,
          }))}
        />
        <SwitchRow
          label={t('Shadow')}
          on={widget.shadow}
          onChange={(shadow) => change({ shadow })}
        />
      </div>
    </div>
  );
}

const Field = ({ label, children }: { label: string; children: ReactNode }) => (
  <div className={styles.field}>
    <span aria-hidden="true">{label}</span>
    {children}
  </div>
);

/** The settings for this kind of widget. */
function ContentSettings({ widget, change }: { widget: RoomWidget; change: Change }) {
  const t = useT();
  switch (widget.kind) {
    case 'clock': {
      const { hour12, seconds, pad, ampm, date } = widget;
      return (
        <div>
          <SwitchRow label={t('24-hour')} on={!hour12} onChange={(on) => change({ hour12: !on })} />
          <SwitchRow label={t('Seconds')} on={seconds} onChange={(on) => change({ seconds: on })} />
          <SwitchRow label={t('Leading zero')} on={pad} onChange={(on) => change({ pad: on })} />
          {hour12 && (
            <SwitchRow label={t('AM/PM')} on={ampm} onChange={(on) => change({ ampm: on })} />
          )}
          <SwitchRow
            label={t('Date below')}
            on={date !== undefined}
            onChange={(on) => change({ date: on ? 'long' : undefined })}
          />
          {date && <DateFormat value={date} change={change} />}
        </div>
      );
    }
    case 'date':
      return <DateFormat value={widget.date} change={change} />;
    case 'text':
      return (
        <TextField
          aria-label={t('Text')}
          placeholder={t('Your text here')}
          maxLength={WIDGET_TEXT_MAX}
          value={widget.text}
          onChange={(text) => change({ text }, `widget:${widget.id}:text`)}
          onBlur={endEditGesture}
        />
      );
    case 'progress':
      return (
        <Seg
          fullWidth
          aria-label={t('Progress')}
          value={widget.span}
          onChange={(span) => change({ span })}
          options={PROGRESS_SPANS.map((value) => ({ value, label: t(SPAN_NAMES[value]) }))}
        />
      );
  }
}

/** A choice of the date format, with today's date as the example. */
function DateFormat({ value, change }: { value: DatePreset; change: Change }) {
  const t = useT();
  const locale = widgetLocale(useLangStore(({ lang }) => lang));
  const today = new Date();
  return (
    <Seg
      wrap
      aria-label={t('Date format')}
      value={value}
      onChange={(date) => change({ date })}
      options={DATE_PRESETS.map((preset) => ({
        value: preset,
        label: formatDate(today, preset, locale),
      }))}
    />
  );
}
