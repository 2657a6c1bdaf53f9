import { Component, type ErrorInfo, type PropsWithChildren, type ReactNode } from 'react';
import { Platform } from 'react-native';

import { TrackEvent } from '@/app/constants/events';
import { Images } from '@/app/constants/images';
import { Button } from '@/app/kit/controls/Button';
import { EmptyState } from '@/app/kit/lists/EmptyState';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { translator } from '@/app/strings/translator';
import { trackFailure } from '@/platform/analytics';
import { Page } from './boxes';

interface FailureBoundaryProps extends PropsWithChildren {
  /** For the report. */
  place: string;
  /** The way out, where there is one. */
  onClose?: () => void;
  /** Leaves a failure to the boundary around this one. */
  passesOn?: boolean;
}

/** Shows a failure in place of children that throw while they are drawn. Stacks, tabs and windows bring their own. */
export class FailureBoundary extends Component<FailureBoundaryProps, { thrown: { error: unknown } | null }> {
  override state: { thrown: { error: unknown } | null } = { thrown: null };

  static getDerivedStateFromError = (error: unknown) => ({ thrown: { error } });

  override componentDidCatch(error: unknown, { componentStack }: ErrorInfo): void {
    trackFailure(TrackEvent.SCREEN_ERROR, this.props.place, error, { componentStack });
    // As if nobody had caught it, so that a browser test fails.
    if (Platform.OS === 'web') reportError(error);
  }

  override render(): ReactNode {
    const { children, onClose, passesOn } = this.props;
    const { thrown } = this.state;
    if (!thrown) return children;
    if (passesOn) throw thrown.error;
    return (
      <Page style={globalSS.jc_center}>
        <EmptyState
          icon={Images.ALERT_OUTLINE}
          text={translator('scenes.failed')}
          actionText={translator('utils.alerts.actions.retry')}
          onAction={() => this.setState({ thrown: null })}
        />
        {onClose ? (
          <Button
            text={translator('global.close')}
            onPress={() => onClose()}
            style={{ alignSelf: 'center' }}
          />
        ) : null}
      </Page>
    );
  }
}
