/*
 * Shows the selection list for one field of the task form and turns the chosen rows into changes
 * of that form. Asset, section and region go through the functions of taskPicks, since picking
 * them can clear other fields or ask the person first. Component and assignees affect nothing else
 * and are changed directly.
 */
import { attempt } from '@/app/kit/hooks/useAction';
import { tellReadFailure } from '@/app/kit/lists/ReadFailure';
import { textsOf } from '@/app/strings/translator';
import type { ChosenEntry } from '@/app/widgets/pickers/pickerRows';
import { SelectionListModal } from '@/app/widgets/pickers/SelectionListModal';
import { Filter } from '@/KorvaneLib/Database/Filter';
import { tables } from '@/KorvaneLib/Database/registry';
import { type Choice, readAsset, type TaskForm } from './taskForm';
import { pickAsset, pickAssetRegion, pickRegion, pickSection } from './taskPicks';

export type PickedField = 'asset' | 'section' | 'component' | 'region' | 'assignees';

interface TaskPickerProps {
  field: PickedField;
  form: TaskForm;
  onChange: (changes: Partial<TaskForm>) => void;
  onClose: () => void;
}

const text = textsOf('scenes.reliability.editTask');

/**
 * No entry means that the selection was taken away, and null then clears the field. A row with an
 * empty name is called by its subtitle.
 */
const choiceOf = (entry: ChosenEntry | undefined): Choice | null =>
  entry ? { id: entry.id, name: entry.name || entry.subtitleText || '' } : null;

const selected = (choice: Choice | null) => (choice ? [choice.id] : []);

/** The window in which one of a task's references is picked. */
export function TaskPicker({ field, form, onChange, onClose }: TaskPickerProps) {
  const { asset, section, component, explicitRegion } = form;
  switch (field) {
    case 'asset':
      // A list entry lacks the asset's region, so the asset is read again before it goes into the
      // form. Without an entry readAsset gives null, which clears the asset. If the read fails,
      // pickAsset isn't reached and the form stays as it was.
      return (
        <SelectionListModal
          title={text('selectassettitle')}
          entityType={tables.Asset}
          selectedItems={selected(asset)}
          onChosen={([entry]) =>
            void attempt(
              'TaskPicker.asset',
              async () => pickAsset(form, await readAsset(entry?.id), onChange),
              tellReadFailure,
            )
          }
          onClose={onClose}
        />
      );
    case 'section':
      // The asset is certain here because TaskFields draws the rows for section and component only
      // when one is chosen.
      return (
        <SelectionListModal
          title={text('selectassetsectiontitle')}
          entityType={tables.AssetSections}
          filter={new Filter('assetID', asset!.id)}
          selectedItems={selected(section)}
          onChosen={([entry]) => pickSection(form, choiceOf(entry), onChange)}
          onClose={onClose}
        />
      );
    case 'component':
      return (
        <SelectionListModal
          title={text('selectcomponenttitle')}
          entityType={tables.Components}
          query={tables.Components.getComponentsListQuery(asset!.id, section?.id)}
          selectedItems={selected(component)}
          onChosen={([entry]) => onChange({ component: choiceOf(entry) })}
          onClose={onClose}
        />
      );
    case 'region':
      // The asset's region stands apart from the list of all regions. It is marked as selected
      // only while the task has no region of its own, so the two places never both show a
      // selection.
      return (
        <SelectionListModal
          title={text('selectregiontitle')}
          entityType={tables.Region}
          selectedItems={selected(explicitRegion)}
          associatedItemID={asset?.region?.id}
          associatedSectionTitle={text('assetregionsectitle')}
          associatedSelectedItems={asset?.region && !explicitRegion ? [{ ...asset.region }] : []}
          onAssociatedSelectedItem={(entries) => {
            // The window is closed first, because pickAssetRegion goes on to show an alert.
            onClose();
            pickAssetRegion(entries.length > 0, onChange);
          }}
          onChosen={([entry]) => pickRegion(form, choiceOf(entry), onChange)}
          onClose={onClose}
        />
      );
    case 'assignees':
      return (
        <SelectionListModal
          title={text('selectassigneetitle')}
          entityType={tables.Employee}
          isMultiSelect
          selectedItems={form.assignees}
          onChosen={(entries) => onChange({ assignees: entries.map(({ id }) => id) })}
          onClose={onClose}
        />
      );
  }
}
