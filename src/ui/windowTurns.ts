import { useEffect, useState } from 'react';
import { create } from 'zustand';
import { CLOSING_MS } from '#/platform/closingTime';

/** One for each dialog or sheet that is open, still closing or waiting for the others to close. */
const useTickets = create<readonly object[]>(() => []);

/** Whether a window may open now: there is only one at a time. */
export function useTurn(isWanted: boolean) {
  const [ticket, setTicket] = useState<object>();
  useEffect(() => {
    if (!isWanted) return undefined;
    const mine = {};
    setTicket(mine);
    useTickets.setState((tickets) => [...tickets, mine], true);
    const leave = () => useTickets.setState((tickets) => tickets.filter((other) => other !== mine), true);
    return () => {
      setTicket(undefined);
      if (CLOSING_MS) setTimeout(leave, CLOSING_MS);
      else leave();
    };
  }, [isWanted]);
  return useTickets(([first]) => isWanted && ticket !== undefined && first === ticket);
}
