import { WhenSlow } from '../WhenSlow';
import { LoadingScreen } from './LoadingScreen';

interface WaitingProps {
  message?: string;
}

/** A loading screen that appears once the wait is long enough to be noticed. */
export const Waiting = ({ message }: WaitingProps) => (
  <WhenSlow>
    <Sign message={message} />
  </WhenSlow>
);

/** A component of its own, so that a quick start never runs the code of the loading screen. */
const Sign = ({ message }: WaitingProps) => <LoadingScreen message={message} />;
