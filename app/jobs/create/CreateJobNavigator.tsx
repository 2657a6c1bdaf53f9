import { CreateJobRoute } from '@/app/constants/routes';
import { JobBuilderScreen } from '@/app/jobs/builder/JobBuilderScreen';
import { createStack } from '@/app/kit/navigation/createStack';
import { noHeader, stackOptions } from '@/app/kit/navigation/stackOptions';
import { StackWindow } from '@/app/kit/navigation/StackWindow';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';
import { CreateJobScreen } from './CreateJobScreen';

const { Navigator, Screen } = createStack();

export interface CreateJobParams {
  /** Empty for a new job. */
  data: { jobData?: JobRow };
  /** Gets the job once it is saved; `edited` tells that a stored job's own fields have changed. */
  onModalClose: (edited: boolean, job?: JobRow) => void;
}

/** Makes or edits a job and plans its work, in a window of its own for as long as it is drawn. */
export const CreateJobNavigator = (params: CreateJobParams) => (
  <StackWindow onClose={() => params.onModalClose(false)}>
    <Navigator screenOptions={{ ...stackOptions, ...noHeader }}>
      <Screen
        name={CreateJobRoute.CREATE_JOB_SCREEN}
        getComponent={() => CreateJobScreen}
        initialParams={params}
      />
      <Screen name={CreateJobRoute.BUILD_JOB_SCREEN} getComponent={() => JobBuilderScreen} />
    </Navigator>
  </StackWindow>
);
