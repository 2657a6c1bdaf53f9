/*
 * Shows a download as a list of categories, each with a tick, a spinner or a warning, above
 * buttons that depend on whether the window covers the app. Categories and the names already
 * downloaded come from the store, but for a first download the names are read from the database.
 * When the connection is lost, the window itself calls off the download and says so. Leaving is up
 * to the parent's callbacks, except in the blocking form, which offers another try and a help
 * sheet instead.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { IconSizes, Images } from '@/app/constants/images';
import { Button, ButtonTypes } from '@/app/kit/controls/Button';
import { Icon } from '@/app/kit/controls/Icon';
import { Spinner } from '@/app/kit/controls/Spinner';
import { useReachability } from '@/app/kit/hooks/useReachability';
import { useRead } from '@/app/kit/hooks/useRead';
import { noOutline } from '@/app/kit/inputs/fieldLooks';
import { Row } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { RenderSaveHeaderPage } from '@/app/kit/layouts/RenderSaveHeaderPage';
import { CardListCell } from '@/app/kit/lists/CardListCell';
import { FlatListBase } from '@/app/kit/lists/FlatListBase';
import { ActionSheetAdvanced } from '@/app/kit/menus/ActionSheetAdvanced';
import { DetailSectionLabel } from '@/app/kit/rows/DetailSectionLabel';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import type { DownloadCategory } from '@/app/store/downloading';
import { useAppSelector } from '@/app/store/hooks';
import { textsOf, translator } from '@/app/strings/translator';
import { askToRestart, contactSupport, resetAppData, tellDisconnected } from '@/app/widgets/support/syncHelp';
import { isChartDataWanted } from '@/KorvaneLib/Database/tables/pm/chartData';
import { downloadingCategoriesList } from '@/KorvaneLib/server/catalogue';
import Korvane, { SyncCancelType } from '@/KorvaneLib/server/Korvane';
import { databaseService } from '@/platform/database';
import { readWholeLists } from '@/platform/syncAgent';

/**
 * The blocking form uses neither callback: its buttons bring their own actions and the page gets
 * no cancel handler. In the other form onContinue also serves the page's own cancel, so closing
 * the page counts as carrying on and not as cancelling.
 */
interface SyncingUIModalProps {
  /** Covers the app: without this download there is nothing to work with. */
  isBlockingUI?: boolean;
  /**
   * Offered only while a download runs in the form that does not cover the app.
   */
  onCancel?: () => void;
  /** Leaves the download running, or what it brought as it is. */
  onContinue?: () => void;
}

const text = textsOf('components.syncing_ui_modal');

/**
 * Without an open database file there is nothing to ask, and the empty list leaves the categories
 * unticked.
 */
const namesHere = async (): Promise<string[]> =>
  databaseService.dbFileName ? [...(await readWholeLists(databaseService))] : [];

/**
 * What the running download brings, or the last one has brought. The first one takes many tries, and the app may end
 * meanwhile: there it is all that people need, and what is here stays ticked.
 */
function useCategories(isFirst: boolean): DownloadCategory[] {
  const { downloadingCategoryList, downloadedObjects } = useAppSelector((state) => state.downloading);
  // A first download keeps the whole catalogue; any other follows the store's list. The state is
  // set below while rendering, so React renders again at once. The comparison by reference ends
  // that, because known is then the store's own list.
  const [known, setKnown] = useState(isFirst ? downloadingCategoriesList : downloadingCategoryList);
  // The end of a download empties the list.
  if (!isFirst && downloadingCategoryList.length > 0 && downloadingCategoryList !== known)
    setKnown(downloadingCategoryList);

  // Depends on downloadedObjects so that the ticks of a first download keep up with its progress,
  // though they rest on what the database holds.
  const { value: here = [] } = useRead(namesHere, [downloadedObjects]);
  const names = isFirst ? here : downloadedObjects;
  // Counts as false until the answer is in, which leaves the chart category out. When it is the
  // sole category it stays regardless, or the list would be empty and show its waiting spinner.
  const { value: hasCharts = false } = useRead(isChartDataWanted, []);
  const charts = translator('global.sync_categories.pmcharts');
  // A category is ticked once all its names are in: modelObject ['a', 'b'] with names ['a'] is
  // still open, with ['a', 'b'] it is done. An empty modelObject would count as done.
  return known
    .filter(({ label }) => hasCharts || known.length === 1 || label !== charts)
    .map((category) => ({
      ...category,
      isDownloaded: category.modelObject.every((name) => names.includes(name)),
    }));
}

const helpItems = [
  { id: 'contactSupport', title: 'Contact Support' },
  { id: 'resetApp', title: 'Reset App Data' },
  { id: 'logout', title: 'Logout' },
];

function Help({ isOffline, onClose }: { isOffline: boolean; onClose: () => void }) {
  // Closes the sheet before acting, so that it does not stay open behind whatever the choice
  // brings up. The connection is asked about last, hence being offline holds back the reset but
  // neither logout nor support.
  const choose = (id: string) => {
    onClose();
    if (id === 'logout') void Korvane.logoutUserWithAlert();
    else if (id === 'contactSupport') void contactSupport();
    else if (isOffline) tellDisconnected();
    else void resetAppData();
  };
  return (
    <ActionSheetAdvanced data={helpItems} onItemPressed={({ id }) => choose(id)} onCloseEvent={onClose} />
  );
}

/**
 * Being downloaded outranks a running download, so finished rows keep their tick while the others
 * spin. The warning is left for what is missing when nothing runs.
 */
function State({ isDownloaded, isDownloading }: { isDownloaded: boolean; isDownloading: boolean }) {
  const { SMALL } = IconSizes;
  const { CHECK_CIRCLE, ALERT_CIRCLE } = Images;
  if (isDownloaded) {
    return (
      <Icon
        name={CHECK_CIRCLE}
        size={SMALL}
        color={globalStyles.colorSuccess}
        accessibilityLabel={CHECK_CIRCLE}
      />
    );
  }
  if (isDownloading) return <Spinner size="small" />;
  return (
    <Icon
      name={ALERT_CIRCLE}
      size={SMALL}
      color={globalStyles.colorError}
      accessibilityLabel={ALERT_CIRCLE}
    />
  );
}

/** How far a download has come, and the ways out of it. */
export function SyncingUIModal({ isBlockingUI = false, onCancel, onContinue }: SyncingUIModalProps) {
  // Compared with false itself, so a state that is not known yet does not call off the download.
  const isOffline = useReachability() === false;
  // What covers the app goes with the download: it also stands before the agent has begun, and between its tries.
  const isDownloading = useAppSelector((state) => state.downloading.isDownloading) || isBlockingUI;
  const categories = useCategories(isBlockingUI);
  const [isHelpOpen, setIsHelpOpen] = useState(false);
  // Stays false in the blocking form, where isDownloading is true throughout; the message below
  // the list belongs to the other form.
  const isIncomplete = !isDownloading && categories.some(({ isDownloaded }) => !isDownloaded);

  useEffect(() => {
    if (!isOffline) return;
    // Where people can work meanwhile, nothing may cover the app until the connection is back.
    void Korvane.cancelSync(SyncCancelType.INTERNET_OFFLINE, isBlockingUI);
    tellDisconnected('Lost internet connection. Please re-connect, then try again.');
  }, [isOffline, isBlockingUI]);

  const { ERROR, SECONDARY } = ButtonTypes;
  // Once a download is over, the empty View takes the place of Cancel, so that spaceBetween keeps
  // the remaining button at its end of the row. The arrow around tellDisconnected keeps the press
  // event from arriving as its message.
  const buttons = isBlockingUI ? (
    <>
      <Button
        text={text('try_again')}
        buttonType={ERROR}
        onPress={isOffline ? () => tellDisconnected() : askToRestart}
      />
      <Button text={text('help')} buttonType={SECONDARY} onPress={() => setIsHelpOpen(true)} />
    </>
  ) : (
    <>
      {isDownloading ? (
        <Button text={translator('global.cancel')} buttonType={ERROR} onPress={onCancel} />
      ) : (
        <View />
      )}
      <Button
        text={text(isDownloading ? 'continue' : 'done')}
        buttonType={SECONDARY}
        onPress={onContinue}
        style={globalSS.flex_shrink1}
      />
    </>
  );

  // Offline the rows show no state, since the download has been called off and a spinner would
  // promise progress. An empty list shows the large spinner, as before the store has named any
  // category.
  return (
    <RenderSaveHeaderPage
      isModal
      givesWay={isBlockingUI}
      title={text('title')}
      onCancelPressed={isBlockingUI ? undefined : onContinue}
      formModalHeaderProps={{ leftView: <></>, rightView: <></> }}
      bottomContainerChildren={
        <Row spaceBetween style={styles.buttons}>
          {buttons}
        </Row>
      }
    >
      <FlatListBase
        data={categories}
        initialNumToRender={20}
        keyExtractor={({ label }) => label}
        // A browser gives it the focus when the window opens.
        style={noOutline}
        contentContainerStyle={globalSS.page}
        ItemSeparatorComponent={Divider}
        renderItem={({ item, index }) => (
          <CardListCell index={index} length={categories.length}>
            <Row spaceBetween style={styles.category}>
              <DetailSectionLabel
                title={item.label}
                leftView={
                  <View style={styles.icon}>
                    <Icon name={item.icon} size={IconSizes.SMALL} color={globalStyles.colorWhite} />
                  </View>
                }
              />
              {isOffline ? null : <State isDownloaded={item.isDownloaded} isDownloading={isDownloading} />}
            </Row>
          </CardListCell>
        )}
        ListEmptyComponent={<Spinner size="large" />}
        ListFooterComponent={
          isIncomplete ? <Text style={styles.incomplete}>{text('sync_error_msg')}</Text> : null
        }
      />
      {isHelpOpen ? <Help isOffline={isOffline} onClose={() => setIsHelpOpen(false)} /> : null}
    </RenderSaveHeaderPage>
  );
}

const styles = StyleSheet.create({
  category: { paddingVertical: 8, paddingHorizontal: 16 },
  icon: { padding: 6, borderRadius: 8, marginRight: 6, backgroundColor: globalStyles.colorAction },
  buttons: { gap: 12 },
  incomplete: { ...globalSS.fs2point5, ...globalSS.color_error, paddingVertical: 16 },
});
