import { useEffect, useState } from 'react';
import { Platform } from 'react-native';
import { create } from 'zustand';

/** One for each dialog or sheet that is open, still closing or waiting for the others to close. */
const useTickets = create<readonly object[]>(() => []);

/** An iPhone doesn't open a window while another one is closing. */
const CLOSING_MS = Platform.OS === 'ios' ? 600 : 0;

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
