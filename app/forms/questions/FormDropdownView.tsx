/*
 * Draws a question whose answer is one record or one fixed option, and takes that answer from the
 * selection list or from a scanned code. `picksOf` derives the current pick and the callback that
 * stores a new one. The list, the scanner and the equipment screen all report through that
 * callback, so `takePick` is the common way into the form. Where the question asks for it, the
 * profile of the chosen asset is drawn below for review and writes its changes to the same answer.
 */
import { useMemo, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { Images } from '@/app/constants/images';
import { AppRoute } from '@/app/constants/routes';
import { FormAssetProfileView } from '@/app/create/assetProfile/FormAssetProfileView';
import { textOf } from '@/app/forms/engine/answers';
import { reviewedProfileOf, withReviewedProfile } from '@/app/forms/engine/reviewedProfile';
import { optionsOf, reviewsAssetProfile } from '@/app/forms/engine/template';
import type { FormPick } from '@/app/forms/pickers/formsSelection';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { attempt } from '@/app/kit/hooks/useAction';
import { Row } from '@/app/kit/layouts/boxes';
import { tellReadFailure } from '@/app/kit/lists/ReadFailure';
import { useStackNavigation } from '@/app/kit/navigation/routes';
import { DetailSectionRightIcon } from '@/app/kit/rows/DetailSectionRightIcon';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { Scanner, type ScannerProps } from '@/app/scanning/Scanner';
import { textsOf } from '@/app/strings/translator';
import { QuestionLabel, valueRow } from './controls';
import type { QuestionProps } from './QuestionProps';
import { scannedAsset, takesScans } from './scannedAsset';
import { takePick } from './takePick';

const text = textsOf('scenes.forms.formdropdown');

/** What the row shows as picked. */
function picksOf({ form, component, formItem }: QuestionProps) {
  const id = textOf(formItem.value);
  // What the template answers by itself has no text of its own.
  const options = optionsOf(component);
  // Looks the stored id up among the template's options; for a question on a table there are none
  // and this is undefined.
  const option = options.find(({ value }) => value === id);
  // The office may have renamed the choice since.
  const own = options.length > 0 ? id : '';
  // The text stored with the answer comes first, then the option's own texts. The bare id is a
  // last resort for fixed options: if "b" is no longer offered and has no stored text, the row
  // shows "b". For a table the name stays empty instead of showing a record's id.
  const name = formItem.display || option?.display || option?.label || own;
  return {
    selectedItems: id ? [{ id, name }] : [],
    // An emptied selection arrives as an empty array, so `pick` can be undefined here.
    onSelectedItem: ([pick]: readonly FormPick[]) => void takePick(form, component, pick),
  };
}

function ReviewedAsset({ form, component, formItem, readOnly }: QuestionProps) {
  const { formItemRelatedEntityValues } = formItem;
  const assetID = textOf(formItem.value);
  // Keeps the same object between draws until the stored values change, so the profile view isn't
  // handed new data each time the form redraws.
  const assetData = useMemo(
    () => reviewedProfileOf({ formItemRelatedEntityValues }),
    [formItemRelatedEntityValues],
  );
  return (
    <FormAssetProfileView
      assetID={assetID}
      assetData={assetData}
      readOnly={readOnly}
      needsReview={!readOnly && form.stateOf(component)?.needsReview === true}
      onChange={(profile, changed) => {
        // The drawn answer may be older than a change of a moment ago.
        const answer = form.answers[component.componentID] ?? formItem;
        const change = withReviewedProfile(answer, assetID, profile, changed);
        // With no changed fields the result is still written, but through `updateForm`, which
        // finds the answer by the `componentID` inside the change.
        if (changed.length > 0) form.updateItem(component, change);
        else form.updateForm([{ ...change, componentID: component.componentID }]);
      }}
    />
  );
}

/**
 * Opens the scanner over the form and turns its result into a pick. The scanner is mounted just
 * while `isScanning` is true, so each opening starts afresh.
 */
function ScanControl({
  component,
  readOnly,
  color,
  onSelectedItem,
}: QuestionProps & { color: string; onSelectedItem: (picks: readonly FormPick[]) => void }) {
  const navigation = useStackNavigation();
  const [isScanning, setIsScanning] = useState(false);
  const close = () => setIsScanning(false);

  // A plain string leads to the equipment screen, which gets the code and the callback to report
  // with. A list of codes is resolved to an asset right here, using its first code. An empty list
  // or string yields no code, and the scan then ends with the scanner closed and the answer
  // unchanged.
  const scanned: ScannerProps['onScanSuccess'] = (result) => {
    close();
    const code = typeof result === 'string' ? result : result[0]?.code;
    if (!code || !takesScans(component)) return;
    if (typeof result === 'string') {
      navigation.push(AppRoute.EQUIPMENT, {
        nextRoute: AppRoute.EQUIP_ASSOC,
        scanData: code,
        onSelectedItem,
      });
      return;
    }
    const pick = async () => {
      const asset = await scannedAsset(component, code);
      // A code that matches no asset leaves the earlier pick in place.
      if (asset) onSelectedItem([asset]);
    };
    // The handler returns before the lookup is done, so a failure has to be reported from here.
    void attempt('FormDropdownView.scan', pick, tellReadFailure);
  };

  return (
    <>
      <Pressable disabled={readOnly} onPress={preventDoubleTap(() => setIsScanning(true))}>
        <Row style={styles.scan}>
          <Icon
            name={Images.QRCODE_SCAN}
            size={16}
            color={readOnly ? globalStyles.colorDisabled : globalStyles.colorAction}
          />
          <Text style={[globalSS.fs2point5, { color }]}>{text('scan')}</Text>
        </Row>
      </Pressable>
      {isScanning ? (
        <RenderModalView name={text('scan')} transparent={false} paddingTop={0} onBackPressed={close}>
          <Scanner
            onNewAssociation
            checkForQRAssociation={!component.vinScan}
            onScanSuccess={scanned}
            onScanCancel={close}
          />
        </RenderModalView>
      ) : null}
    </>
  );
}

/** One record of a table or one fixed option: picked from a list, or an asset by its code. */
export function FormDropdownView(question: QuestionProps) {
  const { form, component, label, formItem, required, readOnly } = question;
  const navigation = useStackNavigation();
  const { selectedItems, onSelectedItem } = picksOf(question);
  // Either flag brings up the scan button. `requireScan` also disables the row, leaving the
  // scanner as the way to answer, while `vinScan` alone keeps the list available.
  const isScannable = component.requireScan || component.vinScan;
  const [selected] = selectedItems;
  const shown = selected ? selected.name : `(${text(required ? 'required' : 'optional')})`;
  // The action colour marks an unanswered question that can still be edited; an answered or
  // read-only one is drawn muted.
  const color = selected || readOnly ? globalStyles.colorLabelSecondary : globalStyles.colorAction;
  // All answers go along because the filter may name another question: `clientID: 'Customer'` is
  // looked up among them when the list reads its rows.
  const open = () =>
    navigation.navigate(AppRoute.SELECTION_LIST, {
      question: component,
      formItems: form.answers,
      selectedItems,
      onSelectedItem,
    });

  return (
    <>
      <View testID="dropdown" style={styles.row}>
        <Pressable
          aria-label={label}
          accessibilityValue={{ text: shown }}
          disabled={readOnly || formItem.disableDropdown || component.requireScan}
          onPress={preventDoubleTap(open)}
          style={[valueRow.row, globalSS.flex1]}
        >
          <View style={valueRow.label}>
            <QuestionLabel label={label} required={required && !selected} />
          </View>
          <Text {...testProps(`${label}-DropdownValue-${shown}`)} style={[styles.value, { color }]}>
            {shown}
          </Text>
          {isScannable ? null : <DetailSectionRightIcon isRightIcon />}
        </Pressable>
        {isScannable ? (
          <Row style={styles.control}>
            <ScanControl {...question} color={color} onSelectedItem={onSelectedItem} />
            <DetailSectionRightIcon isRightIcon={!component.requireScan} />
          </Row>
        ) : null}
      </View>
      {reviewsAssetProfile(component) && formItem.value ? (
        <View style={globalSS.mt8}>
          <ReviewedAsset {...question} />
        </View>
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  value: { ...globalSS.fs3, ...globalSS.text_right, flexShrink: 1, maxWidth: '65%' },
  control: { marginVertical: -8, marginLeft: 8 },
  scan: {
    gap: 4,
    paddingHorizontal: 8,
    paddingVertical: 6,
    borderWidth: 1,
    borderRadius: 6,
    borderColor: globalStyles.colorGray400,
  },
});
