import { databaseService } from '@/platform/database';
import * as device from '@/platform/device';
import * as files from '@/platform/files';
import { openURL } from '@/platform/links';
import { newUUID } from '@/platform/uuid';

/** The device and its files. What each operation does stands with it in `platform`. */
export const KorvaneNative = {
  generateUUID: newUUID,
  getDeviceID: device.getDeviceID,
  getDeviceType: device.getDeviceType,
  isEmulator: device.isEmulator,
  getTimezoneName: device.getTimezoneName,
  saveFile: files.saveFile,
  saveFileWithRotation: files.saveFileWithRotation,
  saveFileWithURL: files.saveFileWithURL,
  getFile: files.getFile,
  getFilePath: files.getFilePath,
  getFilePathFromURL: files.getFilePathFromURL,
  share: files.shareFile,
  clearCachedFiles: files.clearCachedFiles,
  getDBList: databaseService.getDBList,
  openURL,
};
