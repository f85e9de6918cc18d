import { LoadingScreen } from '#/ui/states';
import { WhenSlow } from '#/ui/WhenSlow';

interface WaitingProps {
  message?: string;
}

export const Waiting = ({ message }: WaitingProps) => (
  <WhenSlow>
    <Sign message={message} />
  </WhenSlow>
);

/** Of its own, so that a quick start never runs the code of the loading screen. */
const Sign = ({ message }: WaitingProps) => <LoadingScreen message={message} />;
