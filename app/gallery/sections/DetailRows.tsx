/*
 * Shows the rows that make up a detail page: rows to choose from, rows with long text and plain
 * labels. One piece of state stands for a choice, and the rows that can be pressed share one
 * handler that sets or clears it. The other values are fixed, so only the Category row changes its
 * value on a press.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { Images } from '@/app/constants/images';
import { Example } from '@/app/gallery/Example';
import { Icon } from '@/app/kit/controls/Icon';
import { CardNarrow } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { DetailSection } from '@/app/kit/rows/DetailSection';
import { DetailSectionBadgeLabel } from '@/app/kit/rows/DetailSectionBadgeLabel';
import { DetailSectionLabel } from '@/app/kit/rows/DetailSectionLabel';
import { globalSS } from '@/app/kit/tokens/globalSS';

/**
 * The first card goes through the states of a row in the order its caption lists them. The second
 * one strains the layout: a long French title with subtitle and value, a value held to one line by
 * turning multiline off, and a title that gets more width through leftFlex. The labels in the last
 * card take no handler.
 */
export function DetailRows() {
  // Null means that nothing is chosen, which shows the required Category row in its empty state.
  const [chosen, setChosen] = useState<{ name: string } | null>(null);
  // Switches between the two states: the first press sets Hydraulics, the second goes back to
  // null. The disabled Region row has this handler too, so a press that got through there would
  // show up in Category.
  const choose = () => setChosen(chosen ? null : { name: 'Hydraulics' });
  return (
    <>
      <Example state="To choose from: required, optional, chosen, clickable, disabled, wrong">
        <CardNarrow>
          <DetailSection title="Category" isReq isRightIcon value={chosen} onPress={choose} />
          <Divider />
          <DetailSection title="Assigned to" isRightIcon onPress={choose} />
          <Divider />
          <DetailSection
            title="Asset"
            value={{ name: 'CMP-104 Air compressor' }}
            isRightIcon
            onPress={choose}
          />
          <Divider />
          <DetailSection title="Client" value={{ name: 'Harbor Cold Storage' }} clickable onPress={choose} />
          <Divider />
          <DetailSection title="Region" value={{ name: 'North' }} disabled isRightIcon onPress={choose} />
          <Divider />
          <DetailSection title="Next due" value={{ name: '3 days ago' }} error />
        </CardNarrow>
      </Example>
      <Example state="Long text; one line; free width for the title">
        <CardNarrow>
          <DetailSection
            title="Emplacement du bien dans l’usine"
            subtitle="Bâtiment, étage et salle"
            value={{ name: 'Bâtiment principal, troisième étage, salle des compresseurs' }}
            isRightIcon
            onPress={choose}
          />
          <Divider />
          <DetailSection
            title="Instructions"
            value={{ name: 'Close the valve before you open the housing of the pump' }}
            multiline={false}
          />
          <Divider />
          <DetailSection
            title="Hours since the last service of this machine"
            value={{ name: '1,204' }}
            leftFlex
          />
        </CardNarrow>
      </Example>
      <Example state="Labels">
        <CardNarrow>
          <View style={globalSS.pv8}>
            <DetailSectionLabel
              title="Forklift FL-22"
              subtitle="Warehouse 3"
              subtitle2="Electric, 2.5 t"
              leftView={<Icon name={Images.CUBE} />}
            />
          </View>
          <Divider />
          <View style={globalSS.pv8}>
            <DetailSectionBadgeLabel
              title="Replace the drive belt"
              subtitle="Due today"
              idBadgeNumber={10422}
              isReq
            />
          </View>
        </CardNarrow>
      </Example>
    </>
  );
}
