import { app, screen } from 'electron';
import type { FromHost } from '../pipe';

type Heartbeat = Extract<FromHost, { type: 'heartbeat' }>;
type Facts = Extract<FromHost, { type: 'facts' }>;

/** Returns the processor time and memory that the host's processes use. */
export function usage(): Pick<Heartbeat, 'cpu' | 'ramMB'> {
  const metrics = app.getAppMetrics();
  const cpu = metrics.reduce((sum, it) => sum + it.cpu.percentCPUUsage, 0);
  const kilobytes = metrics.reduce((sum, it) => sum + it.memory.workingSetSize, 0);
  return { cpu: Math.round(cpu * 10) / 10, ramMB: Math.round(kilobytes / 1024) };
}

/** Returns details of the displays and the graphics card. */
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
