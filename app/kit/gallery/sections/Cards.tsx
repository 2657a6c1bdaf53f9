/*
 * Lays out the kit's cards, sections, dividers and bottom bar as fixed examples, each under a
 * label that names its state. Nothing here holds state or reads data, and the press handlers do
 * nothing, so what is shown depends on the components and the shared styles alone.
 */
import { Text, View } from 'react-native';

import { Divider } from '../../dividers/Divider';
import { DividerBold } from '../../dividers/DividerBold';
import { DividerHeight2 } from '../../dividers/DividerHeight2';
import { DividerSpacing } from '../../dividers/DividerSpacing';
import { BottomContainer } from '../../layouts/BottomContainer';
import { Card } from '../../layouts/Card';
import { CardNarrow } from '../../layouts/CardNarrow';
import { Section } from '../../layouts/Section';
import { SectionCard } from '../../layouts/SectionCard';
import { SectionHeader } from '../../layouts/SectionHeader';
import { DetailSection } from '../../rows/DetailSection';
import { globalSS } from '../../tokens/globalSS';
import { Example } from '../Example';

/**
 * The long French title shares its header with the required mark and an action, which shows how
 * the header copes with little room. The title band is no component: it nests three `globalSS`
 * styles, for the frame, the header and the body. `DividerSpacing` brings its own margins, 8 + 1 +
 * 8 = 17 units between the two texts, while the other lines have none and need the padded views to
 * keep them apart.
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
