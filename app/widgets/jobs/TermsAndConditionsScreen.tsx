import { Text } from 'react-native';

import { Images } from '@/app/constants/images';
import { TermsOfServiceDocumentID } from '@/app/constants/seededIDs';
import { Card, PageBody } from '@/app/kit/layouts/boxes';
import { RenderHeaderPage } from '@/app/kit/layouts/RenderHeaderPage';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { SectionHeader } from '@/app/kit/layouts/SectionHeader';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { textsOf } from '@/app/strings/translator';
import { tables } from '@/KorvaneLib/Database/registry';

interface TermsAndConditionsScreenProps {
  termsNConditions: string;
  onModalClose: () => void;
}

const text = textsOf('scenes.jobs.preworkauth');

/** What customers agree to when they sign; empty for a company that has written nothing. */
export const readTermsAndConditions = async (): Promise<string> =>
  (await tables.CompanyDocuments.getEntity(TermsOfServiceDocumentID))?.additionalInformation ?? '';

/** The company's terms, in a window of their own for as long as they are drawn. */
export const TermsAndConditionsScreen = ({
  termsNConditions,
  onModalClose,
}: TermsAndConditionsScreenProps) => (
  <RenderHeaderPage
    isModal
    formModalHeaderProps={{
      label: text('t&c'),
      iconLeft: Images.CLOSE,
      isLeftEnabled: true,
      onCancel: onModalClose,
    }}
  >
    <ScrollViewBase>
      <PageBody>
        <SectionHeader sectionHeaderTitle={text('termsandconditions')} />
        <Card>
          <Text selectable style={globalSS.fs3}>
            {termsNConditions}
          </Text>
        </Card>
      </PageBody>
    </ScrollViewBase>
  </RenderHeaderPage>
);
