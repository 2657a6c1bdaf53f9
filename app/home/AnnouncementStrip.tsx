/*
 * Shows the current announcements in a pager at the top of the home page and opens the details of
 * one in a modal. A dismissal goes to the store, and the shorter list is expected back through
 * `useAnnouncements`. Both the strip and the modal dismiss through the same function, so the
 * strip's position is adjusted in either case. The modal stands outside the check for an empty
 * strip, which leaves it to the details screen to close itself.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { IconSizes, Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { useToday } from '@/app/kit/hooks/useToday';
import { Row } from '@/app/kit/layouts/boxes';
import { usePageWidth } from '@/app/kit/layouts/readableWidth';
import { HorizontalPager } from '@/app/kit/lists/HorizontalPager';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { renderModal } from '@/app/kit/windows/renderModal';
import { setAppAnnouncementDismiss, type Announcement } from '@/app/store/appAnnouncements';
import { useAppDispatch } from '@/app/store/hooks';
import { translator } from '@/app/strings/translator';
import { tables } from '@/KorvaneLib/Database/registry';
import { AnnouncementDetailsScreen } from './AnnouncementDetailsScreen';
import { AnnouncementText } from './AnnouncementText';
import { indexAfterDismissal } from './indexAfterDismissal';
import { useAnnouncements } from './useAnnouncements';

const Action = ({ text, onPress }: { text: string; onPress: () => void }) => (
  <Pressable {...testProps(text)} onPress={onPress} style={styles.action}>
    <Text style={[globalSS.fs3, globalSS.color_action]}>{text}</Text>
  </Pressable>
);

/**
 * The page holds no state. It reports both taps to the strip, and the details action is offered
 * only for items with `useModal`, the same condition by which the details screen picks its pages.
 */
interface AnnouncementPageProps {
  item: Announcement;
  width: number;
  onDismiss: () => void;
  onDetails: () => void;
}

const AnnouncementPage = ({ item, width, onDismiss, onDetails }: AnnouncementPageProps) => (
  <View style={[styles.page, { width }]}>
    <View style={styles.sign}>
      <Icon name={Images.ALERT_CIRCLE} size={IconSizes.SMALL} color={globalStyles.colorWhite} />
    </View>
    <View style={styles.content}>
      <View style={globalSS.pr10}>
        <AnnouncementText title={item.title} description={item.description} />
      </View>
      <Row style={styles.actions}>
        <Action text={translator('global.dismiss')} onPress={onDismiss} />
        {item.useModal ? <Action text={translator('scenes.home.viewdetails')} onPress={onDetails} /> : null}
      </Row>
    </View>
  </View>
);

/** What the company has to say today. Nothing once all of it has been dismissed. */
export function AnnouncementStrip() {
  const width = usePageWidth();
  const dispatch = useAppDispatch();
  // Index the pager should move to, or `null` for no request. It is cleared as soon as the pager
  // reports a change, so that the same index can be requested again later.
  const [selected, setSelected] = useState<number | null>(null);
  // The announcement whose details are open. It only decides where the details begin, so it is
  // left alone when that item is dismissed there. Closing unmounts the screen, and the next tap
  // starts afresh at its own item.
  const [opened, setOpened] = useState<Announcement | null>(null);
  const shown = useAnnouncements();
  // They are published ahead. Without other news nobody would look for those that begin today.
  const today = useToday();
  // Runs on mount and again whenever the day changes. `void` drops the returned value, because an
  // effect may return nothing but a cleanup function.
  useEffect(() => void tables.WebAppNotifications.handleModelObjectSaveComplete(), [today]);

  // Also passed to the details screen, which works out an index of its own. The two can differ: if
  // only the first and third of three items have details, the third is at index 2 here and at 1
  // there. The index is taken from `shown` as it was before the dismissal.
  const dismiss = (item: Announcement) => {
    setSelected(indexAfterDismissal(shown, item));
    dispatch(setAppAnnouncementDismiss(item));
  };
  const close = () => setOpened(null);
  return (
    <>
      {shown.length > 0 ? (
        <HorizontalPager
          dataList={shown}
          width={width}
          keyExtractor={({ webAppNotificationID }) => String(webAppNotificationID)}
          selectedIndex={selected}
          itemChanged={() => setSelected(null)}
          renderItem={({ item }) => (
            <AnnouncementPage
              item={item}
              width={width}
              onDismiss={() => dismiss(item)}
              onDetails={() => setOpened(item)}
            />
          )}
        />
      ) : null}
      {opened
        ? renderModal({ showModal: true, onBackPressed: close }, AnnouncementDetailsScreen, {
            currentItem: opened,
            onClose: close,
            onDismissTap: dismiss,
          })
        : null}
    </>
  );
}

const styles = StyleSheet.create({
  page: { ...globalSS.bg_color_primary, flexGrow: 1, flexDirection: 'row' },
  sign: { ...globalSS.bg_color_warning, justifyContent: 'center', paddingHorizontal: 10 },
  content: { flex: 1, justifyContent: 'space-between', paddingLeft: 12, paddingTop: 12 },
  actions: { justifyContent: 'flex-end' },
  action: { paddingHorizontal: 12 },
});
