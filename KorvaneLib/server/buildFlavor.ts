import { settings } from '@/platform/settings';

/** Builds for testers tell more of what went wrong. */
export const isTestBuild = (): boolean => settings.FLAVOR === 'qa' || settings.FLAVOR === 'staging';
