import { IpcChannel } from '#shared/ipc/contract';
import {
  PermissionKindSchema,
  PermissionResumeSchema,
  ShareScreenResumeSchema,
} from '#shared/permissions';
import { handle } from '../ipc/handle';
import { openPermissionSettings, permissionStatus, probeScreen, requestMic } from './access';
import { armResume, clearResume, relaunchForResume, takeResume } from './resume';

const { permissions } = IpcChannel;
handle(permissions.status, [PermissionKindSchema], permissionStatus);
handle(permissions.requestMic, [], requestMic);
handle(permissions.openSettings, [PermissionKindSchema], openPermissionSettings);
handle(permissions.probeScreen, [], probeScreen);
handle(permissions.armResume, [ShareScreenResumeSchema], armResume);
handle(permissions.clearResume, [], clearResume);
handle(permissions.takeResume, [], takeResume);
handle(permissions.relaunch, [PermissionResumeSchema], relaunchForResume);
