/*
 * Draws sections of asset cards that unfold in place, and hosts the two windows that a task's menu
 * can open. A card reports the chosen task upward, which fills one of two states, and a filled
 * state mounts its window over the list. Nothing is read here. Which tasks a card shows is settled
 * by the card itself, and new sections arrive from the screen around.
 */
import { useState } from 'react';

import { ListTitle } from '@/app/kit/lists/ListTitle';
import { marked } from '@/app/kit/lists/marked';
import { SectionListBase } from '@/app/kit/lists/SectionListBase';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { SaveModal } from '@/app/kit/windows/SaveModal';
import { useChartChange } from '@/app/pmcharts/chart/useChartChange';
import { CreateEditComponentTaskScreen } from '@/app/pmcharts/editors/task/CreateEditComponentTaskScreen';
import { translator } from '@/app/strings/translator';
import { SelectionListModal } from '@/app/widgets/pickers/SelectionListModal';
import { tables } from '@/KorvaneLib/Database/registry';
import type { ComponentTaskView } from '@/KorvaneLib/Database/tables/pm/componentTaskViewQueries';
import { type AssetCard, AssetComponentTaskCell } from './AssetComponentTaskCell';

export interface AssetCardSection {
  key: string;
  title?: string;
  data: readonly AssetCard[];
}

/** Assets that unfold to their tasks, with the windows to edit a task and to give it a route. */
export function AssetCardList({ sections }: { sections: readonly AssetCardSection[] }) {
  // Holds the keys of the unfolded cards. One set serves every section, so a card's key must be
  // unique over the whole list and not just within its section. It is also passed as extraData,
  // because unfolding a card leaves the sections unchanged and the list needs another sign to draw
  // its rows again.
  const [expanded, setExpanded] = useState<ReadonlySet<string>>(new Set());
  const [edited, setEdited] = useState<ComponentTaskView | null>(null);
  const [moved, setMoved] = useState<ComponentTaskView | null>(null);
  const [change, isMoving] = useChartChange();
  const closeEditor = () => setEdited(null);
  // The task's present componentTaskRouteID goes along with the new route. It is empty for a task
  // on no route, so the same call serves a first route and a change of route. Running the write
  // through change is what lets isMoving drive the SaveModal.
  const putOnRoute = (task: ComponentTaskView, routeID: string) =>
    change(() =>
      tables.ComponentTaskRoutes.putOnRoute(task.componentTaskID, routeID, task.componentTaskRouteID),
    );
  return (
    <>
      <SectionListBase
        sections={sections}
        extraData={expanded}
        keyExtractor={(card) => card.key}
        renderSectionHeader={({ section }) => (section.title ? <ListTitle title={section.title} /> : null)}
        renderItem={({ item: card }) => (
          <AssetComponentTaskCell
            card={card}
            isExpanded={expanded.has(card.key)}
            onToggle={() => setExpanded((before) => marked(before, [card.key], !before.has(card.key)))}
            onEditTask={setEdited}
            onChangeRoute={setMoved}
          />
        )}
        contentContainerStyle={globalSS.pb16}
      />
      {edited ? (
        <CreateEditComponentTaskScreen
          componentTaskID={edited.componentTaskID}
          componentID={edited.componentID}
          applicationTypeID={edited.applicationTypeID}
          onModalCancel={closeEditor}
          onSavePressed={closeEditor}
        />
      ) : null}
      {moved ? (
        <SelectionListModal
          title={translator('global.entities.routes_plural')}
          entityType={tables.Routes}
          selectedItems={moved.routeID ? [{ id: moved.routeID }] : []}
          onClose={() => setMoved(null)}
          onChosen={([route]) => route && putOnRoute(moved, route.id)}
        />
      ) : null}
      <SaveModal saving={isMoving} />
    </>
  );
}
