import { z } from 'zod';
import { IpcChannel } from '#shared/ipc/contract';
import { handle } from '../ipc/handle';
import { onPageEnd } from '../windows/pageEnd';
import { startAudioTap, stopAudioTap } from './audioTap';
import { listSources, readShareLabel } from './sources';

const { backseat } = IpcChannel;

const SourceIdSchema = z.string().max(300);

handle(backseat.sources, [z.object({ thumbnails: z.boolean().optional() }).optional()], (options) =>
  listSources(options),
);
handle(backseat.shareLabel, [SourceIdSchema], readShareLabel);
handle(backseat.audioStart, [], (page) => {
  onPageEnd(page, stopAudioTap);
  return startAudioTap(page);
});
handle(backseat.audioStop, [], stopAudioTap);
