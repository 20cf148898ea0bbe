import { useSyncExternalStore } from 'react';
import { plainTone } from '#shared/rooms/drawing/overlay';
import { subscribeSystemTheme } from '../../components/theme';

/** Returns whether a companion without a room has a dark or a light wall. */
export const usePlainTone = () => useSyncExternalStore(subscribeSystemTheme, plainTone);
