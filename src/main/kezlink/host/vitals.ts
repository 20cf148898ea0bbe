import { app, screen } from 'electron';
import type { FromHost } from '../pipe';

type Heartbeat = Extract<FromHost, { type: 'heartbeat' }>;
type Facts = Extract<FromHost, { type: 'facts' }>;

/** What the host's processes take of the computer. */
export function usage(): Pick<Heartbeat, 'cpu' | 'ramMB'> {
  const metrics = app.getAppMetrics();
  const cpu = metrics.reduce((sum, it) => sum + it.cpu.percentCPUUsage, 0);
  const kilobytes = metrics.reduce((sum, it) => sum + it.memory.workingSetSize, 0);
  return { cpu: Math.round(cpu * 10) / 10, ramMB: Math.round(kilobytes / 1024) };
}

/** What the room is drawn on. */
export function facts(when: Facts['when']): Facts {
  const { scaleFactor, size, displayFrequency } = screen.getPrimaryDisplay();
  return {
    type: 'facts',
    displays: screen.getAllDisplays().length,
    scale: scaleFactor,
    widthPx: Math.round(size.width * scaleFactor),
    heightPx: Math.round(size.height * scaleFactor),
    gpu: app.getGPUFeatureStatus().gpu_compositing ?? '',
    hwAccel: app.isHardwareAccelerationEnabled(),
    refreshHz: displayFrequency || 0,
    when,
  };
}
