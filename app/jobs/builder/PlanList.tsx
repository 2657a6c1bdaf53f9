/*
 * Turns a plan into a sectioned list, with one section for each group that `groupByPhase` returns.
 * A section that has a phase gets a header with a button to add a line item there, and the cards
 * beneath report taps through `onOpen`. The component keeps no state and changes nothing in the
 * plan; both callbacks leave that to the caller.
 */
import { useMemo } from 'react';
import { Text, View } from 'react-native';

import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { DividerSpacing } from '@/app/kit/layouts/dividers';
import { SectionListBase } from '@/app/kit/lists/SectionListBase';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator } from '@/app/strings/translator';
import { AssignmentCollectionInfoCard } from './AssignmentCollectionInfoCard';
import { groupByPhase, type Phase, type Plan, type PlannedLineItem } from './plan';

interface PlanListProps {
  plan: Plan;
  onOpen: (item: PlannedLineItem) => void;
  /**
   * Gets the phase of the section whose button was pressed. Line items without a phase have no
   * such button, as their section has no header text.
   */
  onAdd: (phase: Phase) => void;
}

/** The planned line items under their phases. */
export function PlanList({ plan, onOpen, onAdd }: PlanListProps) {
  // Regrouped only when `plan` is another object, so a plan altered in place would leave the old
  // list on the screen. The group without a phase takes the key `none`, and `isFirst` keeps a
  // divider from standing above the first section.
  const sections = useMemo(
    () =>
      groupByPhase(plan).map((group, place) => ({
        ...group,
        key: group.phase?.id ?? 'none',
        isFirst: place === 0,
      })),
    [plan],
  );
  return (
    <SectionListBase
      sections={sections}
      keyExtractor={({ assignmentCollectionID }) => assignmentCollectionID ?? ''}
      renderSectionHeader={({ section: { phase, isFirst } }) => (
        <View style={globalSS.mh16}>
          {isFirst ? null : <DividerSpacing />}
          {phase ? <PhaseHeader phase={phase} onAdd={() => onAdd(phase)} /> : null}
        </View>
      )}
      renderItem={({ item }) => <AssignmentCollectionInfoCard item={item} onCardClicked={onOpen} />}
      contentContainerStyle={globalSS.pb16}
    />
  );
}

/**
 * Drawn only for a real phase. The description is left out when it is null or empty.
 */
function PhaseHeader({ phase, onAdd }: { phase: Phase; onAdd: () => void }) {
  // Serves as the button's text and, after the phase's name, as its test label, which tells apart
  // the otherwise equal buttons of several phases.
  const add = translator('scenes.jobs.jobbuilder.addlineitem');
  return (
    <View {...testProps(`${phase.name} Phase Card`)} style={[globalSS.flex_row, globalSS.ai_center]}>
      <View style={[globalSS.flex1, globalSS.mr8]}>
        <Text role="heading" aria-level={2} style={[globalSS.fs3, globalSS.fw_bold]}>
          {phase.name}
        </Text>
        {phase.desc ? <Text style={[globalSS.fs2point5, globalSS.color_Gray700]}>{phase.desc}</Text> : null}
      </View>
      <Pressable {...testProps(`${phase.name} ${add}`)} onPress={preventDoubleTap(onAdd)}>
        <Text style={[globalSS.fs2point5, globalSS.color_action, globalSS.uppercase]}>{add}</Text>
      </Pressable>
    </View>
  );
}
