/*
 * Draws the place part of the task card from one TaskDetails: the asset with its picture and type,
 * then the asset section, then the component in a tinted box. Control leaves in two ways. A
 * changed picture goes through Picture to the save function for that asset or component, while a
 * press on a text calls onPress, also for the section and the component. Everything hangs on the
 * asset's id: without it no names or pictures are drawn.
 */
import { StyleSheet, Text, View } from 'react-native';

import { ImageSizes } from '@/app/constants/images';
import { Pressable } from '@/app/kit/controls/Pressable';
import { attempt } from '@/app/kit/hooks/useAction';
import { Row } from '@/app/kit/layouts/boxes';
import { DividerSpacing } from '@/app/kit/layouts/dividers';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { TaskDetailSecondary, TaskDetailSection } from '@/app/tasks/taskRows';
import { type FileChange, FileView } from '@/app/widgets/attachments/FileView';
import type { TaskDetails } from '@/KorvaneLib/Database/tables/maintenance/taskView';
import { onAssetImageChanged, onComponentImageChanged } from './taskFiles';

/**
 * The save runs inside attempt and its promise is dropped with void, so the view doesn't wait for
 * it. Both pictures report under the same action name.
 */
const Picture = ({
  fileID,
  save,
}: {
  fileID: string | null;
  /**
   * The caller binds the id of the asset or component into this function, so Picture needs to know
   * only the change itself.
   */
  save: (change: FileChange) => Promise<void>;
}) => (
  <FileView
    fileID={fileID}
    imageSize={ImageSizes.small}
    imageTypeOnly
    onFileChangedEvent={(change) => void attempt('TaskDetails.picture', () => save(change))}
  />
);

/**
 * Leaves out null and empty names before joining, so no stray dash appears: 'P-7' and 'Pump' give
 * 'P-7 - Pump', null and 'Pump' give 'Pump', and two missing names give an empty text.
 */
const joined = (...names: (string | null)[]) => names.filter(Boolean).join(' - ');

/** Where a task is done. The pictures belong to the asset and the component, and are stored as they change. */
export function TaskDetailsAssetsSection({
  taskDetails,
  onPress,
}: {
  taskDetails: TaskDetails;
  onPress: () => void;
}) {
  const { asset, assetType, assetSection, component } = taskDetails;
  const { id: assetID } = asset;
  const { id: componentID } = component;
  // A task without an asset still gets the divider if it has a section name or a component, and
  // nothing at all otherwise. Returning here also narrows assetID to a real id for the picture's
  // save below.
  if (!assetID) return assetSection.name || componentID ? <DividerSpacing /> : null;
  const assetName = joined(asset.unitID, asset.name);
  // The pictures are buttons of their own, so each text beside them opens the asset.
  return (
    <>
      <DividerSpacing />
      <Row>
        <Picture fileID={asset.assetImageID} save={(change) => onAssetImageChanged(assetID, change)} />
        <Pressable {...testProps(assetName)} onPress={onPress} style={styles.names}>
          <Text style={[globalSS.fs3, globalSS.color_action]}>{assetName}</Text>
          {assetType.name ? <TaskDetailSecondary text={assetType.name} /> : null}
        </Pressable>
      </Row>
      {assetSection.name ? (
        <Pressable onPress={onPress} style={globalSS.jc_center}>
          <TaskDetailSection>
            <TaskDetailSecondary text={assetSection.name} />
          </TaskDetailSection>
        </Pressable>
      ) : null}
      {componentID ? (
        <View style={styles.component}>
          <Picture
            fileID={component.componentImageID}
            save={(change) => onComponentImageChanged(componentID, change)}
          />
          <Pressable onPress={onPress} style={styles.names}>
            <Text style={globalSS.fs3}>
              {component.name || joined(component.componentTypeName, component.componentTypeDescription)}
            </Text>
            {component.number ? <TaskDetailSecondary text={component.number} /> : null}
          </Pressable>
        </View>
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  names: { flex: 1, marginLeft: 12, justifyContent: 'center' },
  component: {
    flexDirection: 'row',
    alignItems: 'center',
    marginTop: 4,
    padding: 8,
    borderRadius: 4,
    backgroundColor: globalStyles.colorGray100,
  },
});
