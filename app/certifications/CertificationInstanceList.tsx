/*
 * Draws a scrolling list of certifications in cards, where a tap on a row opens that certification
 * and a second button may offer to certify or renew it. The list keeps no state: rows, header and
 * both callbacks come from the caller, and the callbacks reach each row through the rest props.
 * Each row works out its own status text and decides by itself whether the button appears.
 */
import type { ReactElement } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { Card } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { CardListCell } from '@/app/kit/lists/CardListCell';
import { FlatListBase } from '@/app/kit/lists/FlatListBase';
import { ListEmptyComponent } from '@/app/kit/lists/ListEmptyComponent';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { translator } from '@/app/strings/translator';
import { isTrue } from '@/KorvaneLib/Database/conversions';
import type { TitledCertificationInstanceView } from '@/KorvaneLib/Database/tables/certifications/certificationInstanceQueries';
import {
  certificateDay,
  certifyOrRenew,
  isExpired,
  statusOf,
  useCanEditCertifications,
} from './instanceStatus';

type Instance = TitledCertificationInstanceView;

/**
 * Shared by the row and by the list's props, so that the list can spread what it receives into a
 * row without naming it.
 */
interface Actions {
  certificationClicked: (instance: Instance) => void;
  recertifyClicked: (instance: Instance) => void;
}

function InstanceRow({ instance, certificationClicked, recertifyClicked }: Actions & { instance: Instance }) {
  const { certificationTitle, certifiedOn, expiresOn, renewable } = instance;
  const canEdit = useCanEditCertifications();
  // Without the right to edit there is no button. With it, one that was never certified has it at
  // once, while a certified one needs to be both expired and renewable: a certificate that still
  // runs, or an expired one that cannot be renewed, gives null. The text doubles as the button's
  // label and its testID.
  const action =
    canEdit && (!certifiedOn || (isExpired(expiresOn) && isTrue(renewable)))
      ? certifyOrRenew(instance)
      : null;
  // The look is a key of globalSS, so statusOf may only name a style that exists there.
  const { label, look } = statusOf(instance);
  return (
    <View style={globalSS.jc_center}>
      <Pressable
        testID={certificationTitle}
        onPress={preventDoubleTap(() => certificationClicked(instance))}
        style={styles.row}
      >
        <View style={[globalSS.flex1, action !== null && styles.besideAction]}>
          <Text style={globalSS.fs3}>{certificationTitle}</Text>
          {certifiedOn ? (
            <Text style={globalSS.color_label_secondary}>
              {translator('scenes.certifications.issued')} {certificateDay(certifiedOn)}
            </Text>
          ) : null}
          <Text style={globalSS[look]}>{label}</Text>
        </View>
        <Icon name={Images.CHEVRON_RIGHT} color={globalStyles.colorIconSecondary} />
      </Pressable>
      {action ? (
        <Pressable
          testID={action}
          accessibilityLabel={`${action} ${certificationTitle}`}
          onPress={() => recertifyClicked(instance)}
          style={styles.action}
        >
          <Text style={[globalSS.fs3, globalSS.color_action, globalSS.text_right]}>{action}</Text>
        </Pressable>
      ) : null}
    </View>
  );
}

interface CertificationInstanceListProps extends Actions {
  certifications: readonly Instance[];
  listHeaderComponent: ReactElement;
}

/**
 * The divider belongs to the row below it: with three rows, those at index 1 and 2 draw one and
 * the first does not. Every instance must have an ID, since it is the list key.
 */
export const CertificationInstanceList = ({
  certifications,
  listHeaderComponent,
  ...actions
}: CertificationInstanceListProps) => (
  <FlatListBase
    data={certifications}
    keyExtractor={({ certificationInstanceID }) => certificationInstanceID!}
    contentContainerStyle={globalSS.page}
    ListHeaderComponent={listHeaderComponent}
    ListEmptyComponent={
      <Card>
        <ListEmptyComponent />
      </Card>
    }
    renderItem={({ item, index }) => (
      <CardListCell index={index} length={certifications.length}>
        {index > 0 ? <Divider /> : null}
        <InstanceRow instance={item} {...actions} />
      </CardListCell>
    )}
  />
);

/**
 * Used twice, as the width of the button and as the margin that the row's text keeps free for it.
 * If the two differed, a long title could run under the button.
 */
const ACTION_WIDTH = 88;

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', paddingVertical: 12, paddingLeft: 16, paddingRight: 8 },
  besideAction: { marginRight: ACTION_WIDTH },
  // Over the row, not in it: no button lies inside another.
  action: { position: 'absolute', right: 36, width: ACTION_WIDTH },
});
