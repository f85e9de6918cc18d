import { WhenSlow } from '../WhenSlow';
import { LoadingScreen } from './LoadingScreen';

interface WaitingProps {
  message?: string;
}

/** A wait that is told once it has become one. */
export const Waiting = ({ message }: WaitingProps) => (
  <WhenSlow>
    <Sign message={message} />
  </WhenSlow>
);

/** Of its own, so that a quick start never runs the code of the loading screen. */
const Sign = ({ message }: WaitingProps) => <LoadingScreen message={message} />;
