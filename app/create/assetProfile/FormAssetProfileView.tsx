import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Images } from '@/app/constants/images';
import { AssetFields } from '@/app/create/asset/AssetFields';
import { useRead } from '@/app/kit/hooks/useRead';
import { EmptyState } from '@/app/kit/lists/EmptyState';
import { ListActivityIndicator } from '@/app/kit/lists/ListActivityIndicator';
import { ReadFailure } from '@/app/kit/lists/ReadFailure';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { translator } from '@/app/strings/translator';
import { isSameID, type AnyRow } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { AssetProfile } from './AssetProfile';
import { getAssetProfileData, processAssetProfileData, withFieldValue } from './assetProfileData';

interface FormAssetProfileViewProps {
  assetID: string;
  /** The profile that the answer holds. */
  assetData?: AssetProfile;
  readOnly?: boolean;
  /** The form can't be submitted without it. */
  needsReview?: boolean;
  /**
   * Gets the whole profile: when it is loaded, and after each change, then with what was changed: columns of the asset,
   * and custom fields by their ids.
   */
  onChange: (profile: AssetProfile, changed: readonly string[]) => void;
}

function Review({
  loaded,
  readOnly,
  onChange,
}: Pick<FormAssetProfileViewProps, 'readOnly' | 'onChange'> & { loaded: AssetProfile }) {
  const reportLoaded = useEffectEvent(() => onChange(loaded, []));
  useEffect(() => reportLoaded(), []);

  const [profile, setProfile] = useState(loaded);
  // Submit takes in several fields at once, and reads the answer before anything is drawn again.
  const latest = useRef(loaded);
  const change = (changes: AnyRow, changed = Object.keys(changes)) => {
    const next = { ...latest.current, ...changes };
    if (JSON.stringify(next) === JSON.stringify(latest.current)) return;
    latest.current = next;
    setProfile(next);
    onChange(next, changed);
  };
  return (
    <View style={styles.ground}>
      <AssetFields
        asset={profile}
        customFields={profile.customFields}
        readOnly={readOnly}
        onChange={change}
        onCustomFieldChange={({ customFieldID }, fieldValue) =>
          change(
            {
              customFields: latest.current.customFields?.map((field) =>
                field.customFieldID === customFieldID ? withFieldValue(field, fieldValue) : field,
              ),
            },
            customFieldID ? [customFieldID] : [],
          )
        }
      />
    </View>
  );
}

/** It may be another person's, or not have been downloaded yet. */
const AssetNotHere = ({ needsReview, again }: { needsReview?: boolean; again: () => void }) =>
  needsReview ? (
    <EmptyState
      icon={Images.ALERT_OUTLINE}
      text={translator('scenes.forms.assetnothere')}
      actionText={translator('utils.alerts.actions.retry')}
      onAction={again}
    />
  ) : (
    <EmptyState text={translator('scenes.assets.notfound')} />
  );

/** Lets a person look over the asset of a form's question. It stores nothing: the profile travels with the answer. */
export function FormAssetProfileView({
  assetID,
  assetData,
  needsReview,
  ...review
}: FormAssetProfileViewProps) {
  const load = async () => {
    const isOfThisAsset = !assetID || isSameID(assetData?.assetID, assetID);
    if (isOfThisAsset) return assetData && processAssetProfileData(assetData);
    return (await tables.Asset.getEntity(assetID)) ? getAssetProfileData(assetID) : null;
  };
  // eslint-disable-next-line own/read-inputs -- the answer's profile changes with every report of this view
  const { value: loaded, reading, error, again } = useRead(load, [assetID]);

  if (error) return <ReadFailure again={again} />;
  if (loaded === null && !reading) return <AssetNotHere needsReview={needsReview} again={again} />;
  return reading || !loaded ? <ListActivityIndicator /> : <Review {...review} loaded={loaded} />;
}

const styles = StyleSheet.create({
  // Its cards stand inside the card of the question.
  ground: {
    marginTop: 8,
    paddingTop: 12,
    paddingHorizontal: 8,
    borderRadius: 8,
    backgroundColor: globalStyles.colorBackgroundSecondary,
  },
});
