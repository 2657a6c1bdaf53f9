/*
 * Shows the list widgets in framed examples: form cells, a list to reorder, a row with a drag
 * action, a pager and two empty states. The examples run on sample data held here, and three
 * separate pieces of state drive the interactive ones. Each of those widgets gets its current
 * value and a callback that stores the next one, so a drag, an action or a page turn shows up
 * through a new render of Lists. Nothing is saved, so mounting the section again brings back the
 * first values.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { Images } from '@/app/constants/images';
import { Example } from '@/app/gallery/Example';
import { Button } from '@/app/kit/controls/Button';
import { Icon } from '@/app/kit/controls/Icon';
import { Card, CardNarrow, Row } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { ActionPanelRow } from '@/app/kit/lists/ActionPanelRow';
import { CardListCell } from '@/app/kit/lists/CardListCell';
import { EmptyState } from '@/app/kit/lists/EmptyState';
import { Pager } from '@/app/kit/lists/Pager';
import { ReorderableList } from '@/app/kit/lists/ReorderableList';
import { DetailSectionLabel } from '@/app/kit/rows/DetailSectionLabel';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { showToast } from '@/app/kit/windows/showToast';
import { RecentCell } from '@/app/widgets/cells/RecentCell';

/**
 * The submitted form. The draft spreads it and overrides isSubmitted and userID, so a field added
 * here reaches both cells, while the missing form is built apart from just a name.
 */
const form = {
  formSubmissionID: '1',
  name: 'Forklift inspection',
  updatedOn: '2024-03-05T14:05:00Z',
  isSubmitted: true,
  userID: '7',
  firstName: 'Ana',
  lastName: 'Núñez',
};

export function Lists() {
  // Each label is also its row's key, so the labels have to stay distinct. The divider is left out
  // after the last row: with four tabs, indexes 0 to 2 get one and index 3 does not.
  const [tabs, setTabs] = useState(['Home', 'Maintenance', 'Time', 'Jobs']);
  // Counted from zero and written both by the pager, once it has settled, and by the button. The
  // button adds one for display and wraps round: from page 2, (2 + 1) % 3 gives 0. Its two literal
  // 3s must match the number of titles given to the pager.
  const [page, setPage] = useState(0);
  // The action's label names the state it leads to and the subtitle the present one, so false
  // gives "Mark read" beside "Unread".
  const [isRead, setIsRead] = useState(false);
  return (
    <>
      <Example state="Forms: submitted, a draft, a required one that is missing">
        <CardNarrow>
          <RecentCell item={form} onPress={() => undefined} submitterClicked={() => showToast('Ana Núñez')} />
          <Divider />
          <RecentCell item={{ ...form, isSubmitted: false, userID: null }} />
          <Divider />
          <RecentCell item={{ name: 'Lockout and tagout before work on the press' }} required />
        </CardNarrow>
      </Example>
      <Example state="To be reordered: hold a row and drag it">
        <ReorderableList
          data={tabs}
          keyExtractor={(tab) => tab}
          onReordered={setTabs}
          renderItem={({ item, index }) => (
            <CardListCell index={index} length={tabs.length}>
              <Row spaceBetween style={globalSS.p16}>
                <Text style={globalSS.fs3}>{item}</Text>
                <Icon name={Images.MENU} color={globalStyles.colorGray500} />
              </Row>
              {index < tabs.length - 1 ? <Divider /> : null}
            </CardListCell>
          )}
        />
      </Example>
      <Example state="With an action: drag the row to the right">
        <ActionPanelRow
          actionLabel={isRead ? 'Mark unread' : 'Mark read'}
          onAction={() => setIsRead(!isRead)}
          panel={
            <View style={styles.panel}>
              <Icon name={Images.EMAIL_OPEN_OUTLINE} color={globalStyles.colorWhite} />
            </View>
          }
        >
          <View style={[globalSS.bg_color_white, globalSS.p16]}>
            <DetailSectionLabel title="You were added to a crew" subtitle={isRead ? 'Read' : 'Unread'} />
          </View>
        </ActionPanelRow>
      </Example>
      <Example state="Pages">
        <View style={styles.pager}>
          <Pager
            page={page}
            onSettled={setPage}
            pages={['Labor', 'Parts', 'Summary'].map((title) => (
              <Card key={title} style={globalSS.m4}>
                <Text style={globalSS.fs3}>{title}</Text>
              </Card>
            ))}
          />
        </View>
        <Button text={`Page ${page + 1} of 3: next`} onPress={() => setPage((page + 1) % 3)} />
      </Example>
      <Example state="Nothing there, and failed">
        <Card>
          <EmptyState icon={Images.CLIPBOARD_LIST} text="No work orders are due this week." />
        </Card>
        <Card style={globalSS.mt10}>
          <EmptyState icon={Images.ALERT_OUTLINE} text="The list could not be read." actionText="Try again" />
        </Card>
      </Example>
    </>
  );
}

const styles = StyleSheet.create({
  pager: { height: 80 },
  panel: {
    width: 72,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: globalStyles.colorAction,
  },
});
