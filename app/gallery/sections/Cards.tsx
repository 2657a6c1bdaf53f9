/*
 * Shows the containers of the kit: sections with headers, a card with a title band, the divider
 * lines and the bar for the bottom of a page. Everything is fixed content without state, so what
 * changes on screen comes from the kit components themselves.
 */
import { Text, View } from 'react-native';

import { Example } from '@/app/gallery/Example';
import { BottomContainer } from '@/app/kit/layouts/BottomContainer';
import { Card, CardNarrow, Section } from '@/app/kit/layouts/boxes';
import { Divider, DividerBold, DividerHeight2, DividerSpacing } from '@/app/kit/layouts/dividers';
import { SectionCard } from '@/app/kit/layouts/SectionCard';
import { SectionHeader } from '@/app/kit/layouts/SectionHeader';
import { DetailSection } from '@/app/kit/rows/DetailSection';
import { globalSS } from '@/app/kit/tokens/globalSS';

/**
 * The handlers that return undefined do nothing; they are there so that the header has an action
 * and the State row has something to press. The French header is long on purpose, as it has to
 * share its line with the required mark and the action. The title band is built from the plain
 * global styles, not from a component of its own.
 */
export const Cards = () => (
  <>
    <Example state="Sections with and without an action">
      <Section>
        <SectionHeader
          sectionHeaderTitle="Pièces et matériaux utilisés pendant l’intervention"
          isRequired
          actionTitle="Ajouter"
          actionTitleClickedEvent={() => undefined}
        />
        <Card>
          <Text style={globalSS.fs3}>2 × Oil filter</Text>
          <DividerSpacing />
          <Text style={globalSS.fs3}>1 × Drive belt</Text>
        </Card>
      </Section>
      <SectionCard title="Address" isReq>
        <DetailSection title="State" isReq isRightIcon onPress={() => undefined} />
      </SectionCard>
    </Example>
    <Example state="A title band">
      <View style={globalSS.cardWithHeader}>
        <View style={globalSS.cardHeader}>
          <Text style={[globalSS.fs3, globalSS.fw_bold]}>Labor</Text>
        </View>
        <View style={globalSS.cardBody}>
          <Text style={globalSS.fs2point5}>2 h 15 min</Text>
        </View>
      </View>
    </Example>
    <Example state="Lines">
      <CardNarrow>
        <DividerHeight2 />
        <View style={globalSS.p6} />
        <Divider />
        <View style={globalSS.p6} />
        <DividerBold />
      </CardNarrow>
    </Example>
    <Example state="The bar under a page">
      <BottomContainer>
        <Text style={[globalSS.fs3, globalSS.text_end]}>Total: $1,204.50</Text>
      </BottomContainer>
    </Example>
  </>
);
