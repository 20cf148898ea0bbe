import { activeChatgptAccount, chatgptReady } from '#shared/chatgpt';
import { pickDefaultChatgptModel } from '#shared/models';
import { ChatgptLogo } from '../chatgpt/ChatgptLogo';
import { ChatgptPlanRows } from '../chatgpt/ChatgptPlanRows';
import { signOutOfChatgpt, useChatgptStore } from '../chatgpt/chatgptStore';
import { openChatgptUsage } from '../chatgpt/openChatgptUsage';
import { chatgptPlanDisclosure } from '../chatgpt/planTexts';
import { Button } from '../components/Button';
import { Group } from '../components/Group';
import { InfoTip } from '../components/HoverTip';
import { Row } from '../components/Row';
import { fmtNodes } from '../i18n/fmtNodes';
import { useT } from '../i18n/lang';
import { kez } from '../link/kez';
import styles from './ChatgptTab.module.css';
import type { AccessTabProps } from './KezTab';
import { llmErrorText } from './llmErrorText';
import { MiniBars } from './MiniBars';
import { ModelSelect } from './ModelSelect';
import { chooseModel, useChosenModel, useModelListing } from './models';
import { UnusedSource } from './UnusedSource';
import { useUsage } from './usageStore';
import { VoicePanel } from './voice/VoicePanel';

export function ChatgptTab({ active, onSwitch }: AccessTabProps) {
  const t = useT();
  const status = useChatgptStore((state) => state.status);
  if (!active) {
    return (
      <UnusedSource
        text={
          <>
            {t('Use your ChatGPT Plus or Pro plan in Kez.')}
            <InfoTip label={t('About the ChatGPT plan')} text={chatgptPlanDisclosure(t)} />
          </>
        }
      >
        <ChatgptPlanRows compact active={false} onUsePlan={onSwitch} />
      </UnusedSource>
    );
  }
  const healthy = chatgptReady(status) && !status?.usageLimited && !status?.blockedCode;
  return (
    <>
      <Group title={t('Brain')}>
        {healthy ? <PlanInUse /> : <ChatgptPlanRows active onUsePlan={() => {}} />}
      </Group>
      <VoicePanel mode="chatgpt" />
    </>
  );
}

function PlanInUse() {
  const t = useT();
  const { status } = useChatgptStore();
  const account = activeChatgptAccount(status);
  const { days, chatgptRepliesWeek: replies } = useUsage();
  const offered = status?.models.map(({ slug }) => slug) ?? [];
  const model = useChosenModel('chatgpt') ?? pickDefaultChatgptModel(offered);
  const { models, error } = useModelListing('chatgpt');
  return (
    <>
      <Row
        label={
          <span className={styles.plan}>
            <ChatgptLogo size={16} />
            {t('Using ChatGPT plan')}
          </span>
        }
        hint={account?.label}
        error={error && llmErrorText(error, 'chatgpt', t)}
      >
        <ModelSelect
          model={model}
          offered={models}
          onPick={(picked) => chooseModel('chatgpt', picked)}
        />
        <Button
          kind="quiet"
          size="sm"
          disabled={status?.signingIn}
          onClick={() => account && void signOutOfChatgpt(account.id)}
        >
          {t('Disconnect')}
        </Button>
      </Row>
      <Row
        label={
          <span className={styles.replies}>
            {fmtNodes(t('{replies} this week'), {
              replies: (
                <span>{t('{n, plural, one {# reply} other {# replies}}', { n: replies })}</span>
              ),
            })}
          </span>
        }
      >
        <MiniBars
          aria-label={t('Replies per day')}
          values={days.map(({ chatgptReplies }) => chatgptReplies)}
        />
        <Button
          kind="quiet"
          size="sm"
          onClick={() => {
            kez.track('chatgpt_usage_link_clicked');
            openChatgptUsage();
          }}
        >
          {t('Manage usage')}
        </Button>
      </Row>
    </>
  );
}
