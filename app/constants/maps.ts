/** What the sheet of a map shows that places items without a location. */
export const NoAssetLocationViewType = {
  NO_LOCATION_VIEW: 'NO_LOCATION_VIEW',
  NEW_MARKER_TAPPED_VIEW: 'NEW_MARKER_ADDED_VIEW',
  EXISTING_MARKER_TAPPED: 'EXISTING_MARKER_TAPPED',
} as const;

/** A map's information sheet. All texts are translation keys. */
export interface MapInfoContent {
  readonly title: string;
  /** Empty: no heading over the tips. */
  readonly tipsTitle: string;
  readonly tips: readonly string[];
  /** Whether the sheet offers to hide the path between the markers. */
  readonly enableMapPathOption: boolean;
}

export const TaskListMapInfoContent: MapInfoContent = {
  title: 'scenes.reliability.taskmap.mapoptions',
  tipsTitle: 'scenes.reliability.taskmap.titlehelpfultips',
  tips: [
    'scenes.reliability.taskmap.helpfultip1',
    'scenes.reliability.taskmap.helpfultip2',
    'scenes.reliability.taskmap.helpfultip3',
    'scenes.reliability.taskmap.helpfultip4',
  ],
  enableMapPathOption: true,
};

export const AssetListMapInfoContent: MapInfoContent = {
  title: 'scenes.tools.asset_resource.assetmap.maptips',
  tipsTitle: '',
  tips: [
    'scenes.tools.asset_resource.assetmap.helpfultip1',
    'scenes.tools.asset_resource.assetmap.helpfultip2',
  ],
  enableMapPathOption: false,
};
