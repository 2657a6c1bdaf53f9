import { AppRoute } from '@/app/constants/routes';
import { createStack } from '@/app/kit/navigation/createStack';
import { noHeader, stackOptions } from '@/app/kit/navigation/stackOptions';
import { StackWindow } from '@/app/kit/navigation/StackWindow';
import { FormSubmissionScreen, type FormSubmissionProps } from './filling/FormSubmissionScreen';
import { questionRoutes } from './filling/questionRoutes';

const stack = createStack();
const { Navigator, Screen } = stack;

/**
 * Shows a submitted form, to be shared or edited, in a window of its own for as long as it is drawn. Put it in no
 * other: the back key must reach the form. It fetches answers that the device doesn't hold.
 */
export const FormSubmissionNavigator = (props: FormSubmissionProps) => (
  <StackWindow onClose={() => props.onFormSubmissionModalClose()}>
    <Navigator screenOptions={stackOptions}>
      <Screen name={AppRoute.FORM_SUBMISSION} options={noHeader}>
        {() => <FormSubmissionScreen {...props} />}
      </Screen>
      {questionRoutes(stack)}
    </Navigator>
  </StackWindow>
);
