/*
 * Turns the ancestors of an asset group into a path of labels and draws them as pressable crumbs.
 * Building the path and drawing it are separate, and a press only reports its crumb, so the screen
 * decides how to get there.
 */
import { StyleSheet, Text, View } from 'react-native';

import { IconSizes, Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import type { AssetGroupParents } from '@/KorvaneLib/Database/tables/pm/AssetGroupsTable';

/**
 * The id is also the React key of the crumb, so a group may stand only once in a path.
 */
export interface BreadCrumb {
  id: string;
  value: string;
}

/** From the farthest ancestor down to this one. A group without a name has no crumb. */
export function crumbsDownTo(parent: AssetGroupParents | null): BreadCrumb[] {
  // A group at the top of the tree has no parent and so an empty path.
  if (!parent) return [];
  // The order of the pairs is the order on screen, with at most four crumbs. If only parent2
  // (Plant) and the group itself (Hall) have both ID and name, the result is Plant, Hall, with no
  // gaps for the empty levels.
  return [
    [parent.parent4ID, parent.parent4Description],
    [parent.parent3ID, parent.parent3Description],
    [parent.parent2ID, parent.parent2Description],
    [parent.assetGroupID, parent.description],
  ].flatMap(([id, value]) => (id && value ? [{ id, value }] : []));
}

interface BreadCrumbsProps {
  breadCrumbs?: readonly BreadCrumb[];
  breadCrumbPressed: (crumb: BreadCrumb) => void;
}

export const BreadCrumbs = ({ breadCrumbs = [], breadCrumbPressed }: BreadCrumbsProps) => (
  <View style={styles.path}>
    {breadCrumbs.map((crumb) => (
      <Pressable
        key={crumb.id}
        {...testProps(crumb.value)}
        onPress={preventDoubleTap(() => breadCrumbPressed(crumb))}
        style={styles.crumb}
      >
        <Text style={[globalSS.fs2point5, globalSS.color_action, globalSS.flex_shrink1]}>{crumb.value}</Text>
        <Icon name={Images.CHEVRON_RIGHT} size={IconSizes.SMALL} />
      </Pressable>
    ))}
  </View>
);

const styles = StyleSheet.create({
  path: { flexDirection: 'row', flexWrap: 'wrap', paddingHorizontal: 16 },
  crumb: { flexDirection: 'row', alignItems: 'center', flexShrink: 1 },
});
