import { useState } from 'react';

import { showAlertWithMultipleActions } from '@/app/constants/alerts';
import { EntityTypeID } from '@/app/constants/entityTypes';
import { attempt, useAction } from '@/app/kit/hooks/useAction';
import { Page } from '@/app/kit/layouts/boxes';
import { FormModalHeader } from '@/app/kit/windows/FormModalHeader';
import { useAppSelector } from '@/app/store/hooks';
import { textsOf, translator } from '@/app/strings/translator';
import { getPhotosFromPicker } from '@/app/widgets/attachments/getPhotosFromPicker';
import { ImageSource } from '@/app/widgets/attachments/selectImage';
import { QRScanner } from '@/app/widgets/scanner/QRScanner';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import { inTransaction, tables } from '@/KorvaneLib/Database/registry';
import {
  type PresenceActionRow,
  PresenceActionType,
} from '@/KorvaneLib/Database/tables/scanning/PresenceActionTable';
import type { NewFile } from '@/KorvaneLib/files/newFile';

export interface Proof {
  presenceAction: PresenceActionRow;
  files?: NewFile[];
}

interface PresenceActionScannerProps {
  /** Gets an unsaved record for every code, tag and photo. Nothing more is read until the scanner is armed again. */
  onScanSuccess: (proof: Proof) => unknown;
  onScanCancel: () => void;
  /** Arms the scanner again with each new value. */
  reactivateScanTimestamp?: number;
  /** A proof couldn't be made or kept. The person has been told. */
  onFailure?: () => void;
}

const text = textsOf('scenes.tools.scanner');

/** Turns a code, a tag or, where there is neither, a photo into a record of the user's presence. */
function PresenceActionScanner({
  onScanSuccess,
  onScanCancel,
  reactivateScanTimestamp,
  onFailure,
}: PresenceActionScannerProps) {
  const userID = useAppSelector((state) => state.currentUser.userID);
  const read = async (code: string) => {
    const identifier = await tables.Identifiers.getIdentifierByCode(code, true);
    const presenceAction = {
      ...(await tables.PresenceAction.getNewRecord(userID)),
      presenceActionType: PresenceActionType.SCAN,
    };
    if (identifier) {
      presenceAction.identifierID = identifier.identifierID;
      presenceAction.presentAtEntityID = identifier.entityID;
      presenceAction.presentAtEntityTypeID = String(identifier.entityTypeID);
    }
    await onScanSuccess({ presenceAction });
  };
  const scanned = async (code: string) => {
    if (!(await attempt('PresenceActionScanner.read', () => read(code)))) onFailure?.();
  };
  const [takePhoto] = useAction('PresenceActionScanner.takePhoto', async () => {
    const files = await getPhotosFromPicker(ImageSource.camera);
    if (!files?.length) return;
    const record = await tables.PresenceAction.getNewRecord(userID);
    const fileIDs = files.map(({ fileID }) => fileID);
    await onScanSuccess({
      presenceAction: { ...record, presenceActionType: PresenceActionType.PHOTO, fileIDs },
      files,
    });
  });
  return (
    <Page wide>
      <FormModalHeader
        labelLeft={text('cancel')}
        isLeftEnabled
        onCancel={onScanCancel}
        labelRight={text('presenceaction.nocode')}
        isRightEnabled
        onSubmit={() => takePhoto()}
      />
      <QRScanner
        createPresenceAction={false}
        reactivateScanTimestamp={reactivateScanTimestamp}
        onScanSuccess={({ data }) => void scanned(data)}
      />
    </Page>
  );
}

interface AssetPresenceActionScannerProps {
  /** Without one any linked code will do. */
  assetID?: string | null;
  /** What the proof is for. */
  relatedEntityTypeID: number;
  relatedEntityID: string;
  saveToDB?: boolean;
  /** Called once the proof is saved. */
  onScanSuccess: (proof: Proof) => void;
  onScanCancel: () => void;
}

/** Why a record doesn't prove that somebody is at the asset. A photo can't be checked. */
function refusalOf(record: PresenceActionRow, assetID?: string | null): 'unlinkedscan' | 'wrongscan' | null {
  if (record.presenceActionType === PresenceActionType.PHOTO) return null;
  if (!record.identifierID) return 'unlinkedscan';
  return !assetID || isSameID(record.presentAtEntityID, assetID) ? null : 'wrongscan';
}

/** Has the user prove to be at one asset, and saves the proof. */
export function AssetPresenceActionScanner(props: AssetPresenceActionScannerProps) {
  const { assetID, relatedEntityID, relatedEntityTypeID, saveToDB = true } = props;
  const [armedAt, setArmedAt] = useState<number>();
  const arm = () => setArmedAt(Date.now());
  const check = async ({ presenceAction: record, files }: Proof) => {
    const refusal = refusalOf(record, assetID);
    if (refusal) {
      showAlertWithMultipleActions(
        translator('utils.alerts.title.invalidscan'),
        translator(`utils.alerts.messages.${refusal}`),
        [{ text: translator('global.close'), onPress: arm }],
      );
      return;
    }
    const presenceAction = {
      ...record,
      presentAtEntityID: assetID ?? record.presentAtEntityID,
      presentAtEntityTypeID: String(EntityTypeID.assets),
      relatedEntityID,
      relatedEntityTypeID,
    };
    if (saveToDB) {
      await inTransaction(async ({ File, PresenceAction }) => {
        if (files) await File.saveNewFiles(files);
        await PresenceAction.saveEntity(presenceAction);
      });
    }
    props.onScanSuccess({ presenceAction, files });
  };
  return (
    <PresenceActionScanner
      onScanSuccess={check}
      onScanCancel={props.onScanCancel}
      reactivateScanTimestamp={armedAt}
      onFailure={arm}
    />
  );
}
