import { type ComponentType, useEffect, useState } from 'react';
import { whenIdle } from '#/platform/whenIdle';

/** A part of a screen whose code is heavy and comes once nothing more urgent is left to do; another one stands in for it. */
export function latePart<Props extends object>(load: () => Promise<ComponentType<Props>>, StandIn: ComponentType) {
  let Part: ComponentType<Props> | undefined;
  return function LatePart(props: Props) {
    const [isLoaded, setIsLoaded] = useState(Part !== undefined);
    useEffect(() => {
      if (isLoaded) return undefined;
      return whenIdle(async () => {
        try {
          Part = await load();
          setIsLoaded(true);
        } catch {
          // Without a network the stand-in stays; the next time that the screen opens tries again.
        }
      });
    }, [isLoaded]);
    return Part ? <Part {...props} /> : <StandIn />;
  };
}
