/*
 * Shows the forms filled in for an asset within a chosen period, in a small stack of two screens:
 * the list and the period picker. The period lives in the store, so choosing one there changes the
 * list's dependencies and fetches again. The list starts from what the device has stored and puts
 * the server's answer in its place once that is there. A pressed row opens its form over the list.
 */
import dayjs from 'dayjs';
import { useState } from 'react';
import { Text } from 'react-native';

import { Images } from '@/app/constants/images';
import { DAYS_IN_MONTH } from '@/app/constants/limits';
import { InspectionHistoryRoute } from '@/app/constants/routes';
import { FormSubmissionNavigator } from '@/app/forms/FormSubmissionNavigator';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { Spinner } from '@/app/kit/controls/Spinner';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { useReachability } from '@/app/kit/hooks/useReachability';
import { useRead } from '@/app/kit/hooks/useRead';
import { CardNarrow, Page, PageBody, Row } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { ChoiceRow } from '@/app/kit/lists/ChoiceRow';
import { EmptyState } from '@/app/kit/lists/EmptyState';
import { FlatListBase } from '@/app/kit/lists/FlatListBase';
import { ListEmptyComponent } from '@/app/kit/lists/ListEmptyComponent';
import { MapBase } from '@/app/kit/lists/MapBase';
import { ReadFailure } from '@/app/kit/lists/ReadFailure';
import { createStack } from '@/app/kit/navigation/createStack';
import { type ScreenProps, useStackNavigation } from '@/app/kit/navigation/routes';
import { noHeader, stackOptions } from '@/app/kit/navigation/stackOptions';
import { StackWindow } from '@/app/kit/navigation/StackWindow';
import { DetailSection } from '@/app/kit/rows/DetailSection';
import { DetailSectionLabel } from '@/app/kit/rows/DetailSectionLabel';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { FormModalHeader } from '@/app/kit/windows/FormModalHeader';
import { updateDuration } from '@/app/store/assetDetails';
import { useAppDispatch, useAppSelector } from '@/app/store/hooks';
import { textsOf, translator } from '@/app/strings/translator';
import { isSet } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { FormSubmissionRow } from '@/KorvaneLib/Database/tables/forms/FormSubmissionTable';
import { fetchInspections } from './fetchInspections';

/**
 * Adds the two routes to the app's global map of route parameters. Neither takes any: the period
 * passes between the screens through the store, and the asset reaches the list as a prop.
 */
declare global {
  interface RouteParams {
    [InspectionHistoryRoute.INSPECTIONS_LIST]: undefined;
    [InspectionHistoryRoute.HISTORY_DURATION_PICKER]: undefined;
  }
}

interface InspectionHistoryProps {
  asset: { assetID: string };
  onModalClose: () => void;
}

const text = textsOf('scenes.reliability.assetdetails');

const MONTHS = [1, 2, 3, 6, 9, 12, 15, 18, 21, 24];

/**
 * The store holds days and the person sees months: 3 * DAYS_IN_MONTH gives 3 with the plural word,
 * DAYS_IN_MONTH itself gives 1 with the singular. The number is whole only for multiples of
 * DAYS_IN_MONTH, which is what the picker offers.
 */
const periodOf = (days: number) =>
  `${days / DAYS_IN_MONTH} ${text(days > DAYS_IN_MONTH ? 'months' : 'month')}`;

const useDuration = () => useAppSelector((state) => state.assetDetails.duration);

/** Begun, and not done. Of what the server gives, it may leave out whether it was submitted. */
const isDraft = ({ isSubmitted, lastSubmittedOn }: FormSubmissionRow) =>
  !isSet(isSubmitted ?? true) && !lastSubmittedOn;

function InspectionCell({
  inspection,
  onInspectionCellPress,
}: {
  inspection: FormSubmissionRow;
  onInspectionCellPress: () => void;
}) {
  const { name, createdByUserID, updatedOn } = inspection;
  // Each row looks up its author by itself. Until that is read, or if there is no such user, the
  // missing names are filtered out and the subtitle is an empty string.
  const { value: user } = useRead(() => tables.User.getEntity(createdByUserID), [createdByUserID]);
  return (
    <Pressable
      onPress={preventDoubleTap(() => onInspectionCellPress())}
      style={[globalSS.flex_row, globalSS.pv8]}
    >
      <DetailSectionLabel
        title={name ?? ''}
        subtitle={[user?.firstName, user?.lastName].filter(Boolean).join(' ')}
        subtitle2={updatedOn ? dayjs(updatedOn).format('llll') : null}
        leftView={<Icon name={Images.FILE_DOCUMENT} size={25} />}
        rightView={
          isDraft(inspection) ? (
            <Text style={globalSS.color_Gray700}>{translator('utils.taskdetailformatter.draft')}</Text>
          ) : null
        }
      />
    </Pressable>
  );
}

function InspectionHistory({ asset: { assetID }, onModalClose }: InspectionHistoryProps) {
  const navigation = useStackNavigation();
  const duration = useDuration();
  // Besides true and false this may be null, which is taken below as not known yet: nothing is
  // fetched, but the list still counts as waiting.
  const isOnline = useReachability();
  // All that the device knows of the asset: it is there at once, and without an answer it is all there is.
  const stored = useRead(() => tables.FormSubmission.getFormSubmissionsByAssetOffline(assetID), [assetID]);
  // Gives null when there is no connection, so that an offline device falls back to the stored
  // rows without an error. A new period or a returning connection runs it again.
  const { value, reading, error, again } = useRead(
    async () => (isOnline ? fetchInspections(assetID, duration) : null),
    [assetID, duration, isOnline],
  );
  // During a new fetch, or after a failed one, an earlier value may belong to another period, so
  // it isn't used.
  const fetched = reading || error ? null : value;
  // Only null or undefined falls back. If the server answers with an empty list while five forms
  // are stored, the list is empty, since that answer holds for the period; the stored rows are
  // read by asset alone, whatever the period.
  const inspections = fetched ?? stored.value ?? [];
  const isWaiting = reading || isOnline === null || stored.reading;
  // Takes the first read that failed, the stored one before the fetch, together with its own
  // again, so the retry repeats just that read.
  const failed = [stored, { error, again }].find((read) => read.error);
  // True when the device is online and both reads ended without an error, yet the fetch gave no
  // list. The stored rows are then shown along with a notice that others' inspections may be
  // missing, and a retry. Offline it stays false.
  const lacksOthers = isOnline && !isWaiting && !failed && !fetched;
  const [opened, open] = useState<FormSubmissionRow | null>(null);

  // The period can be changed only online, as it has no effect on stored rows. The text for an
  // empty list waits until nothing is running, has failed or is missing, so that it doesn't claim
  // too early that there are no inspections. Rows already known stay visible under the spinner or
  // a failure.
  return (
    <Page>
      <FormModalHeader
        label={text('inspectionhistory')}
        labelLeft={text('done')}
        isLeftEnabled
        onCancel={onModalClose}
      />
      <ScrollViewBase>
        <PageBody>
          <CardNarrow>
            <DetailSection
              title={text('inspectionhistory')}
              value={{ name: periodOf(duration) }}
              leftFlex
              isRightIcon
              disabled={!isOnline}
              onPress={preventDoubleTap(() =>
                navigation.navigate(InspectionHistoryRoute.HISTORY_DURATION_PICKER),
              )}
            />
          </CardNarrow>
          <Row spaceBetween style={globalSS.h60}>
            <Text role="heading" aria-level={2} style={globalSS.sectionHeaderText}>
              {text('inspections')}
            </Text>
            {isWaiting ? <Spinner size="large" /> : null}
          </Row>
          {failed ? <ReadFailure again={failed.again} /> : null}
          {inspections.length === 0 && !isWaiting && !failed && !lacksOthers ? <ListEmptyComponent /> : null}
          {lacksOthers ? (
            <EmptyState
              icon={Images.ALERT_OUTLINE}
              text={translator('scenes.othersinspectionsmissing')}
              actionText={translator('utils.alerts.actions.retry')}
              onAction={again}
            />
          ) : null}
          {inspections.length > 0 ? (
            <CardNarrow>
              <MapBase
                data={inspections}
                keyExtractor={({ formSubmissionID }) => formSubmissionID ?? ''}
                renderItem={({ item }) => (
                  <InspectionCell inspection={item} onInspectionCellPress={() => open(item)} />
                )}
                ItemSeparatorComponent={Divider}
              />
            </CardNarrow>
          ) : null}
        </PageBody>
      </ScrollViewBase>
      {/* By its id: what is stored holds the server's copy, or an edit that the server hasn't got yet. */}
      {opened ? (
        <FormSubmissionNavigator
          formSubmissionID={opened.formSubmissionID!}
          formTemplateID={opened.formTemplateID!}
          onFormSubmissionModalClose={() => open(null)}
        />
      ) : null}
    </Page>
  );
}

function HistoryDurationPicker({
  navigation,
}: ScreenProps<typeof InspectionHistoryRoute.HISTORY_DURATION_PICKER>) {
  const dispatch = useAppDispatch();
  const duration = useDuration();
  // Stores the period first and then goes back; the list reads the same value from the store and
  // fetches for it. Choosing the current period again leaves the value, and thus the fetch, as it
  // was.
  const choose = (days: number) => {
    dispatch(updateDuration(days));
    navigation.goBack();
  };
  // The entries are days, made from MONTHS, so they compare directly with the stored duration and
  // serve as keys once turned into strings.
  return (
    <Page>
      <FlatListBase
        data={MONTHS.map((months) => months * DAYS_IN_MONTH)}
        keyExtractor={String}
        renderItem={({ item: days }) => (
          <ChoiceRow name={periodOf(days)} isChosen={days === duration} onPress={() => choose(days)} />
        )}
        ItemSeparatorComponent={Divider}
      />
    </Page>
  );
}

/**
 * Made once for the module: a stack created during rendering would be a new component type each
 * time, and its screens would lose their state.
 */
const { Navigator, Screen } = createStack();

/** The forms that were filled in for an asset, in a window of their own for as long as it is drawn. */
export const InspectionHistoryNavigator = (props: InspectionHistoryProps) => (
  <StackWindow onClose={props.onModalClose}>
    <Navigator screenOptions={stackOptions}>
      <Screen name={InspectionHistoryRoute.INSPECTIONS_LIST} options={noHeader}>
        {() => <InspectionHistory {...props} />}
      </Screen>
      <Screen
        name={InspectionHistoryRoute.HISTORY_DURATION_PICKER}
        component={HistoryDurationPicker}
        options={{ title: text('inspectionhistory') }}
      />
    </Navigator>
  </StackWindow>
);
