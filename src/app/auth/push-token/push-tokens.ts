import { fromEvent, map, Observable } from 'rxjs';
import type { NativeShell, PushNotifications } from '#app/core/device/native-shell';

/** The addresses under which this phone receives push messages. Asks for one, and for the permission. */
export const pushTokens = ({ pushNotifications }: NativeShell): Observable<string | null> =>
  pushNotifications ? fromPlugIn(pushNotifications) : fromHost();

const fromPlugIn = (plugIn: PushNotifications): Observable<string | null> =>
  new Observable((subscriber) => {
    const register = async () => {
      // Those of the last user.
      await plugIn.removeAllListeners();
      await plugIn.addListener('registration', ({ value }) => subscriber.next(value));
      await plugIn.addListener('registrationError', ({ error }) =>
        console.error('Registration error: ', error),
      );
      let { receive } = await plugIn.checkPermissions();
      if (receive === 'prompt') ({ receive } = await plugIn.requestPermissions());
      if (receive === 'granted') await plugIn.register();
    };
    register().catch((error: unknown) => console.error('Registration error: ', error));
  });

/** Old Android apps answer with an event of the page. */
const fromHost = (): Observable<string | null> =>
  new Observable((subscriber) => {
    const answers = fromEvent<CustomEvent<string | null>>(document, 'pushTokenEvent').pipe(
      map(({ detail }) => detail),
    );
    subscriber.add(answers.subscribe(subscriber));
    (window as { mobile?: { registerPushToken?(): void } }).mobile?.registerPushToken?.();
  });
