import { VISIT } from '../../web/tools';
import type { ChatTool } from './tool';

export const visit: ChatTool = {
  definition: VISIT,

  run: async ({ ref, page }, { web, signal }) =>
    (await web()).visit(String(ref ?? ''), page, signal),
};
