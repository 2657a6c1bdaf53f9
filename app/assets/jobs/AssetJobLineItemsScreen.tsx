interface AssetJobLineItemsScreenProps {
  assetID: string;
  jobID: string;
  assignmentCollectionID: string;
  onClose: () => void;
}

/** The latest day first. */
async function readDays(jobID: string, assetID: string, assignmentCollectionID: string) {
  const lineItems = await tables.Assignments.getAssignments(jobID, {
    includeInProductionSchedule: 1,
    assets: [{ id: assetID }],
    assignmentCollectionIDs: [{ id: assignmentCollectionID }],
  });
  const days = [...new Set(lineItems.map(({ lineItemDate }) => lineItemDate ?? ''))].sort().reverse();
  return days.map((day) => ({
    key: day,
    title: day ? dayjs(day).format('ddd[,] MMM Do') : '',
    data: lineItems.filter(({ lineItemDate }) => (lineItemDate ?? '') === day),
  }));
}

/** A window with the days on which a planned line item uses an asset. */
export function AssetJobLineItemsScreen({ assetID, jobID, assignmentCollectionID, onClose }: AssetJobLineItemsScreenProps) {
  const { value: days, error, again } = useRead(() => readDays(jobID, assetID, assignmentCollectionID), [jobID, assetID, assignmentCollectionID]);
  return (
    <RenderSaveHeaderSectionListPage
      isModal
      title={translator('scenes.common.assetjoblineitems.title')}
      formModalHeaderProps={{ labelLeft: undefined, iconLeft: Images.ARROW_LEFT, labelRight: undefined }}
      onCancelPressed={onClose}
      sectionListProps={{
        sections: days ?? [],
        keyExtractor: ({ assignmentID }) => assignmentID ?? '',
        renderSectionHeader: ({ section }) => (
          <Text role="heading" style={[globalSS.fs3point5, globalSS.fw_bold, globalSS.pv8]}>{section.title}</Text>
        ),
        renderItem: ({ item }) => <JobLineItemsCard lineItem={item} addMargin={false} />,
        ItemSeparatorComponent: Divider,
        ListEmptyComponent: <ListWithoutRows isRead={Boolean(days)} error={error} again={again} />,
      }}
    />
  );
}
