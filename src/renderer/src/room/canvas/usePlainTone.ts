import { useSyncExternalStore } from 'react';
import { plainTone } from '#shared/rooms/drawing/overlay';
import { subscribeSystemTheme } from '../../components/theme';

/** Whether a companion without a room stands before a dark or a light wall. */
export const usePlainTone = () => useSyncExternalStore(subscribeSystemTheme, plainTone);
