// While a release is being uploaded, a host may answer for the app's script with something else, and the browser keeps
// that for as long as a script. It is fetched anew then, and the page opened again: once.
try {
  const MARK = 'quillora-opened-again';
  const wasOpenedAgain = sessionStorage.getItem(MARK) !== null;
  sessionStorage.removeItem(MARK);

  const openAgain = async () => {
    if (wasOpenedAgain || document.getElementById('root').hasChildNodes()) return;
    removeEventListener('error', openAgain, true);
    sessionStorage.setItem(MARK, 'yes');
    await Promise.allSettled([...document.scripts].map(({ src }) => fetch(src, { cache: 'reload' })));
    location.reload();
  };
  addEventListener('error', openAgain, true);
} catch {} // The student lets the site keep nothing: nobody could tell that this was done before.
