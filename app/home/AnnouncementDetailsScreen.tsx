/*
 * Pages through the announcements that have `useModal` set, starting at the one that was tapped.
 * Header buttons, dots and dismissals do not move the pager themselves: they put an index into
 * `selected`, and the pager reports back through `itemChanged`, which updates `current`. Title and
 * button labels follow from `current`. Dismissing is left to the owner, and the list from
 * `useAnnouncements` is expected to shrink in response.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { Row } from '@/app/kit/layouts/boxes';
import { usePageWidth } from '@/app/kit/layouts/readableWidth';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { HorizontalPager } from '@/app/kit/lists/HorizontalPager';
import { PageDots } from '@/app/kit/lists/PageDots';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { FormModalHeader } from '@/app/kit/windows/FormModalHeader';
import { openLink } from '@/app/kit/windows/openLink';
import type { Announcement } from '@/app/store/appAnnouncements';
import { translator } from '@/app/strings/translator';
import { AnnouncementText } from './AnnouncementText';
import { indexAfterDismissal } from './indexAfterDismissal';
import { useAnnouncements } from './useAnnouncements';

const Action = ({ text, onPress }: { text: string; onPress: () => void }) => (
  <Pressable {...testProps(text)} onPress={onPress} style={styles.action}>
    <Text style={[globalSS.fs3point5, globalSS.color_action]}>{text}</Text>
  </Pressable>
);

const LearnMore = ({ link, text }: { link: string; text: string }) => (
  <View style={globalSS.ai_center}>
    <Row style={styles.hint}>
      <Icon name={Images.HEAD_QUESTION_OUTLINE} size={34} />
      <Text style={[globalSS.fs3, globalSS.flex_shrink1]}>{translator('scenes.home.learnmoredesc')}</Text>
    </Row>
    <Action text={text} onPress={() => void openLink(link)} />
  </View>
);

interface DetailsPageProps {
  item: Announcement;
  /**
   * Width of the page and the measured height of the pager's area, so that a long announcement
   * scrolls within its own page.
   */
  size: { width: number; height: number };
  onDismiss: () => void;
}

const DetailsPage = ({ item, size, onDismiss }: DetailsPageProps) => (
  <ScrollViewBase style={size} contentContainerStyle={styles.page}>
    <View style={globalSS.p16}>
      <AnnouncementText title={item.modalTitle} description={item.modalDescription} />
    </View>
    <View style={styles.panel}>
      {item.externalLink ? (
        <LearnMore link={item.externalLink} text={item.linkText || translator('global.learnmore')} />
      ) : null}
      <Action text={translator('global.dismiss')} onPress={onDismiss} />
    </View>
  </ScrollViewBase>
);

interface AnnouncementDetailsProps {
  /** The one to begin with. */
  currentItem: Announcement;
  /**
   * Called from the header on the first and last page, and from an effect once no page is left.
   * That effect runs again if the function changes while the list is empty, so repeated calls must
   * do no harm.
   */
  onClose: () => void;
  /**
   * Has to take the item out of what `useAnnouncements` returns; this screen keeps no record of
   * dismissals.
   */
  onDismissTap: (item: Announcement) => void;
}

/** All announcements that have more to say, a page for each. */
export function AnnouncementDetailsScreen({ currentItem, onClose, onDismissTap }: AnnouncementDetailsProps) {
  const width = usePageWidth();
  // Zero until the first layout has been measured, and updated whenever the area changes its
  // height.
  const [height, setHeight] = useState(0);
  const pages = useAnnouncements().filter(({ useModal }) => useModal);
  // Worked out once, on mount: the list shrinks with each dismissal, and a new search would then
  // move the starting point. An item that is not among the pages gives -1, which becomes 0.
  const [first] = useState(() =>
    Math.max(
      0,
      pages.findIndex(
        ({ webAppNotificationID }) => webAppNotificationID === currentItem.webAppNotificationID,
      ),
    ),
  );
  // The index last reported by the pager. It may point past the end for a moment after a
  // dismissal, so use `page` for display.
  const [current, setCurrent] = useState(first);
  // A request to the pager, `null` when there is none.
  const [selected, setSelected] = useState<number | null>(null);

  const isEmpty = pages.length === 0;
  // Closes after the render, as the parent's state must not be changed during it.
  useEffect(() => {
    if (isEmpty) onClose();
  }, [isEmpty, onClose]);

  const last = pages.length - 1;
  // With three pages and `current` at 2, dismissing the last one leaves `last` at 1, and so `page`
  // is 1. With no pages both are -1: the header falls back to its general title, and both of its
  // buttons would close.
  const page = Math.min(current, last);
  // The next index is worked out on the list that still contains the item. The owner then does its
  // own bookkeeping, on its own list.
  const dismiss = (item: Announcement) => {
    setSelected(indexAfterDismissal(pages, item));
    onDismissTap(item);
  };
  return (
    <View style={[globalSS.flex1, globalSS.bg_color_primary]}>
      <FormModalHeader
        label={pages[page]?.modalHeader || translator('scenes.home.announcement')}
        labelLeft={translator(page > 0 ? 'global.back' : 'global.close')}
        isLeftEnabled
        onCancel={() => (page > 0 ? setSelected(page - 1) : onClose())}
        labelRight={translator(page < last ? 'global.next' : 'global.done')}
        isRightEnabled
        onSubmit={() => (page < last ? setSelected(page + 1) : onClose())}
      />
      <View style={globalSS.flex1} onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}>
        <HorizontalPager
          dataList={pages}
          width={width}
          keyExtractor={({ webAppNotificationID }) => String(webAppNotificationID)}
          initialIndex={Math.min(first, last)}
          selectedIndex={selected}
          showDots={false}
          itemChanged={({ index }) => {
            setCurrent(index);
            // Clears the request so that the same index can be asked for again. Without this, Next
            // from 0 to 1, a swipe back and Next again would set 1 over 1, and React would see no
            // change.
            setSelected(null);
          }}
          renderItem={({ item }) => (
            <DetailsPage item={item} size={{ width, height }} onDismiss={() => dismiss(item)} />
          )}
        />
      </View>
      <PageDots page={page} count={pages.length} onPress={setSelected} />
    </View>
  );
}

/**
 * The content grows to at least the height of the page and the panel takes up what the text
 * leaves, which puts the actions at the bottom of a short page.
 */
const styles = StyleSheet.create({
  page: { flexGrow: 1 },
  panel: { ...globalSS.bg_color_secondary, flexGrow: 1, justifyContent: 'flex-end', paddingVertical: 16 },
  hint: { gap: 12, paddingHorizontal: 24, maxWidth: 480 },
  action: { minHeight: 48, justifyContent: 'center', alignItems: 'center', paddingHorizontal: 16 },
});
