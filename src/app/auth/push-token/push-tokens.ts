import { concatMap, defer, exhaustMap, fromEvent, ignoreElements, map, merge, Observable, tap } from 'rxjs';
import type { NativeShell, PushNotifications } from '#app/core/device/native-shell';

/** The addresses under which this phone receives push messages. Each of `askings` asks for one, and for the permission. */
export const pushTokens = (
  { pushNotifications }: NativeShell,
  askings: Observable<unknown>,
): Observable<string | null> =>
  pushNotifications ? fromPlugIn(pushNotifications, askings) : fromHost(askings);

const fromPlugIn = (plugIn: PushNotifications, askings: Observable<unknown>): Observable<string | null> =>
  new Observable((subscriber) => {
    const listen = async () => {
      // Those of the last user.
      await plugIn.removeAllListeners();
      await plugIn.addListener('registration', ({ value }) => subscriber.next(value));
      await plugIn.addListener('registrationError', ({ error }) => report(error));
    };
    const register = async () => {
      let { receive } = await plugIn.checkPermissions();
      if (receive === 'prompt') ({ receive } = await plugIn.requestPermissions());
      if (receive === 'granted') await plugIn.register();
    };
    subscriber.add(
      defer(listen)
        .pipe(concatMap(() => askings.pipe(exhaustMap(() => register().catch(report)))))
        .subscribe({ error: report }),
    );
  });

const report = (error: unknown) => console.error('Registration error: ', error);

/** Old Android apps answer with an event of the page. */
const fromHost = (askings: Observable<unknown>): Observable<string | null> =>
  merge(
    fromEvent<CustomEvent<string | null>>(document, 'pushTokenEvent').pipe(map(({ detail }) => detail)),
    askings.pipe(
      tap(() => (window as { mobile?: { registerPushToken?(): void } }).mobile?.registerPushToken?.()),
      ignoreElements(),
    ),
  );
