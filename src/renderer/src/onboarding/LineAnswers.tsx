import { Button } from '../components/Button';
import { TextField } from '../components/TextField';
import { AGE_OPTIONS, GENDER_OPTIONS } from '../guide/options';
import {
  ArtPicker,
  Aside,
  DynPicker,
  PickerActions,
  Pill,
  PillPicker,
  Pills,
} from '../guide/pickers';
import { useT } from '../i18n/lang';
import {
  ATTRIBUTION_DETAILS,
  ATTRIBUTION_OPTIONS,
  detailLineOf,
  trackAttribution,
  trackAttributionDetail,
} from './attribution';
import type { LineKey } from './script';
import type { Onboarding } from './useOnboard';

const NAME_LIMIT = 40;

/** The possible answers to each of the guide's questions, and the lines that follow. */
export function LineAnswers({ line, flow }: { line: LineKey; flow: Onboarding }) {
  const t = useT();
  const { say, mark, answer } = flow;
  const to = (next: LineKey) => () => say(next);

  switch (line) {
    case 'newQ':
      return (
        <>
          <Pills>
            <Pill onClick={to('nameQ')}>{t("Yes, I'm new")}</Pill>
            <Pill onClick={flow.claimAccount}>{t('No, I have an account')}</Pill>
          </Pills>
          <PickerActions onBack={to('runPlace')} />
        </>
      );
    case 'nameQ':
      return <NameEntry flow={flow} />;
    case 'heardQ':
      return <Attribution flow={flow} />;
    case 'heardAi':
    case 'heardGoogle': {
      const pick = (detail: string) => {
        trackAttributionDetail(line, detail);
        say('job');
      };
      return (
        <PillPicker options={ATTRIBUTION_DETAILS[line].options} onPick={pick}>
          <Aside onClick={() => pick('skipped')}>{t('Skip')}</Aside>
        </PillPicker>
      );
    }
    case 'job':
      return (
        <Pills>
          <Pill onClick={to('fiveQs')}>{t('Sounds fun')}</Pill>
          <Pill
            onClick={() => {
              mark('skip');
              say('skipConfirm');
            }}
          >
            {t('Not interested')}
          </Pill>
        </Pills>
      );
    case 'skipConfirm':
      return (
        <Pills>
          <Pill
            onClick={() => {
              mark('skip');
              flow.skipCreation();
              flow.walkOff('new');
            }}
          >
            {t('Skip')}
          </Pill>
          <Pill onClick={to('job')}>{t('Nevermind')}</Pill>
        </Pills>
      );
    case 'qDyn':
      return (
        <DynPicker
          onDone={(companion_dynamics) => {
            answer({ companion_dynamics });
            say('qAge');
          }}
          onBack={to('fiveQs')}
        />
      );
    case 'qAge':
      return (
        <PillPicker
          options={AGE_OPTIONS}
          onPick={(companion_age_range) => {
            answer({ companion_age_range });
            say('qArt');
          }}
          onBack={to('qDyn')}
        />
      );
    case 'qArt':
      return (
        <ArtPicker
          onPick={(art_style) => {
            answer({ art_style });
            say('qGender');
          }}
          onBack={to('qAge')}
        />
      );
    case 'qGender':
      return (
        <PillPicker
          options={GENDER_OPTIONS}
          onPick={(gender) => {
            flow.chooseGender(gender);
            say('allDone');
          }}
          onBack={to('qArt')}
        />
      );
    case 'ready':
      return (
        <Button kind="accent" size="lg" onClick={flow.finish}>
          {t("Let's go")}
        </Button>
      );
    default:
      return null;
  }
}

function NameEntry({ flow: { name, setName, say } }: { flow: Onboarding }) {
  const t = useT();
  const isNamed = name.trim() !== '';
  return (
    <>
      <TextField
        autoFocus
        autoComplete="off"
        maxLength={NAME_LIMIT}
        aria-label={t('Your name')}
        placeholder={t('Your name')}
        value={name}
        onChange={setName}
        onEnter={() => isNamed && say('iSee')}
      />
      <PickerActions onBack={() => say('newQ')}>
        <Button kind="accent" size="lg" disabled={!isNamed} onClick={() => say('iSee')}>
          {t('Continue')}
        </Button>
      </PickerActions>
    </>
  );
}

function Attribution({ flow: { say, mark } }: { flow: Onboarding }) {
  const t = useT();
  const pick = (source: string) => {
    trackAttribution(source);
    say(detailLineOf(source) ?? 'job');
  };
  return (
    <PillPicker options={ATTRIBUTION_OPTIONS} onPick={pick}>
      <Aside
        onClick={() => {
          mark('skip');
          pick('skipped');
        }}
      >
        {t('Skip')}
      </Aside>
    </PillPicker>
  );
}
