/*
 * Two pieces without state that head a certification's page: its name, and a card that tells who
 * or what holds it.
 */
import { Text, View } from 'react-native';

import { Card, Row, Section } from '@/app/kit/layouts/boxes';
import { SectionHeader } from '@/app/kit/layouts/SectionHeader';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { ImageView } from '@/app/widgets/attachments/ImageView';
import { ImageSizes } from '@/app/constants/images';
import type { Holder } from './holders';

/**
 * The role and level make the text a second-level heading for screen readers. A null name leaves
 * it empty.
 */
export const CertificationName = ({ name }: { name: string | null }) => (
  <Text role="heading" aria-level={2} style={[globalSS.fs4, globalSS.text_center, globalSS.mb8]}>
    {name}
  </Text>
);

/**
 * Without an image its box is left out as well, margin included, so the title starts at the edge
 * of the row.
 */
export const CertificationTypeSection = ({
  entityTypeName,
  entityTitle,
  entityImageID,
}: Holder & { entityTypeName: string }) => (
  <Section>
    <SectionHeader sectionHeaderTitle={entityTypeName} />
    <Card>
      <Row>
        {entityImageID ? (
          <View style={globalSS.mr8}>
            <ImageView imageID={entityImageID} imageSize={ImageSizes.small} />
          </View>
        ) : null}
        <Text style={[globalSS.fs3, globalSS.flex1]}>{entityTitle}</Text>
      </Row>
    </Card>
  </Section>
);
