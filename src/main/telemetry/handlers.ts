/*
 * Connects the pages to telemetry: importing this registers the handlers for the opt-out setting
 * and for tracked events. An event from a page is checked against a schema, given the properties
 * that suit its kind, captured, and then shown to the onboarding funnel.
 */
import { z } from 'zod';
import { IpcChannel } from '#shared/ipc/contract';
import { roomEventProps } from '#shared/telemetry/roomEvents';
import { GAME_SETUP_EVENT, setupPropsFromPage } from '#shared/telemetry/setupSteps';
import { handle, listen } from '../ipc/handle';
import { scopedChange } from '../profile/barrier';
import { capture, getAnalyticsOptOut, setAnalyticsOptOut } from './analytics';
import { whyNoWorld } from './gameSetup';
import { observeOnboardingEvent } from './onboardingFunnel';
import { CallLatencySchema, REPLY_LATENCY_EVENT, recordReplyLatency } from './replyLatency';

/**
 * Properties must be flat: a nested object or a list fails the check.
 */
const PageEventSchema = z.object({
  event: z.string().min(1).max(80),
  props: z.record(z.string(), z.union([z.string(), z.number(), z.boolean(), z.null()])).default({}),
});

handle(IpcChannel.analytics.getOptOut, [], getAnalyticsOptOut);
handle(IpcChannel.analytics.setOptOut, [z.boolean()], scopedChange(setAnalyticsOptOut));
listen(IpcChannel.analytics.track, [PageEventSchema], ({ event, props }) => {
  // Latency has its own recorder, so this event is never captured directly, and malformed
  // measurements are dropped silently.
  if (event === REPLY_LATENCY_EVENT) {
    const measured = CallLatencySchema.safeParse(props);
    if (measured.success) recordReplyLatency(measured.data);
    return;
  }
  const setup = event === GAME_SETUP_EVENT && setupPropsFromPage(props, whyNoWorld());
  // Setup properties come first, then those of a room event, and otherwise the page's own.
  capture(event, setup || (roomEventProps(event, props) ?? props));
  observeOnboardingEvent(event, props);
});
