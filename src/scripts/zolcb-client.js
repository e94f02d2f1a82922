// A chat window for the page that has the elements "zolcb-container" and, to open it, "zolcb-launch" in a block of
// the class "chatbot". The chat itself is the Web Chat library, which a deployment puts beside this file.
{
  // Closing relies on `both` in the animation: the last frame, scaled to 0, stays in force, so a
  // closed window is still laid out and needs `pointer-events: none` to let clicks through.
  const styles = `
.chatbot #zolcb-container:not(.zolcb-fill) {
  position: fixed;
  inset-block-end: 20px;
  inset-inline-end: 20px;
  inline-size: 375px;
  block-size: 530px;
}
.chatbot #zolcb-container {
  display: flex;
  flex-direction: column;
  overflow: hidden;
  z-index: var(--layer-modal);
  background: var(--color-ground);
  box-shadow: var(--shadow-dialog);
}
.chatbot .zolcb-hidden { display: none !important; }
.chatbot .zolcb-appear { animation: zolcb-appear 0.4s 0.2s both; }
.chatbot .zolcb-disappear { animation: zolcb-disappear 0.4s both; pointer-events: none; }
.chatbot #zolcb-header {
  position: relative;
  display: flex;
  align-items: center;
  gap: 12px;
  min-block-size: 76px;
  padding: 12px 40px 12px 16px;
  background: var(--color-accent);
  color: var(--color-on-accent);
}
.chatbot #zolcb-avatar { inline-size: 46px; block-size: 46px; border-radius: 50%; object-fit: cover; }
.chatbot #zolcb-title { font-size: 16px; }
.chatbot #zolcb-title small { display: block; font-size: 12px; }
.chatbot #zolcb-close {
  position: absolute;
  inset-block-start: 8px;
  inset-inline-end: 8px;
  inline-size: 20px;
  block-size: 20px;
  padding: 0;
  border: 0;
  background: none;
  color: inherit;
  font-size: 20px;
  line-height: 1;
  cursor: pointer;
}
.chatbot #zolcb-chat-container, .chatbot #zolcb-chat-window { flex: 1; min-block-size: 0; block-size: 100%; }
.chatbot #zolcb-chat-window { background-size: cover; }
.chatbot .webchat__send-box__main { block-size: 0; visibility: hidden; }
@keyframes zolcb-appear {
  from { opacity: 0; transform: scale(0); transform-origin: bottom right; }
  to { opacity: 1; transform: none; transform-origin: bottom right; }
}
@keyframes zolcb-disappear {
  from { opacity: 1; transform: none; transform-origin: bottom right; }
  to { opacity: 0; transform: scale(0); transform-origin: bottom right; }
}
@media (max-width: 600px) {
  .chatbot #zolcb-container:not(.zolcb-fill) { inset: 0; inline-size: 100%; block-size: 100%; }
}`;

  // The properties are assigned to the element, so they take DOM names such as `textContent` or
  // `onclick`, not attribute names. Children that are strings become text nodes; markup in a
  // configured title shows as plain text.
  const element = (name, properties, ...children) => {
    const made = Object.assign(document.createElement(name), properties);
    made.append(...children);
    return made;
  };

  const loadLibrary = () =>
    new Promise((resolve, reject) => {
      const onerror = () => reject(new Error('The chat library is missing'));
      document.head.append(element('script', { src: 'scripts/webchat.js', onload: resolve, onerror }));
    });

  // One instance drives one chat: the constructor builds the view and starts loading the library,
  // while the chat itself is connected only when the window is first visible.
  window.ZolCbClient = class ZolCbClient {
    initialized = false;

    /**
     * `generateView` has to come before the check, since it sets `containerVisible`. The empty
     * `catch` for a hidden window only prevents an unhandled rejection; `library` itself stays
     * rejected, and `initChatbot` reports that when the window is opened.
     */
    constructor(config = {}) {
      this.config = config;
      this.library = loadLibrary();
      this.generateView();
      if (this.containerVisible) void this.initChatbot();
      else this.library.catch(() => undefined);
    }

    async initChatbot() {
      // Set before the first wait, so that a click while the library is still loading doesn't
      // start a second chat.
      this.initialized = true;
      try {
        await this.library;
        this.loadChatbot(await this.getToken());
      } catch (error) {
        console.error(error);
      }
    }

    /** Whoever provides the configuration gets the token from the bot's secret, which never comes to the page. */
    getToken() {
      if ('botToken' in this.config) return Promise.resolve(this.config.botToken);
      console.error('Zol ChatBot Client - No botSecret or botToken found the config. Aborting..');
      // A promise that never settles keeps `initChatbot` waiting, so nothing is rendered and no
      // second error is logged.
      return new Promise(() => undefined);
    }

    loadChatbot(token) {
      const { WebChat } = window;
      const { botAvatarImage, data, locale = 'en-us', uploadButton, userAvatarImage } = this.config;
      const brazilianStore = window.outsideScripts?.brazilianChatStore;
      // Middleware for the chat's store, used only if the configuration has `data`. Once the
      // connection stands, it sends the bot that data as the event `WebInit`, then passes the
      // action on like any other.
      const tellBot =
        ({ dispatch }) =>
        (next) =>
        (action) => {
          if (action.type === 'DIRECT_LINE/CONNECT_FULFILLED') {
            dispatch({ type: 'WEB_CHAT/SEND_EVENT', payload: { name: 'WebInit', value: data } });
          }
          return next(action);
        };
      // The chat takes colours and fonts as plain values, so they are read from the page's custom
      // properties once, when it is rendered. A later change of theme doesn't reach it.
      const theme = getComputedStyle(document.documentElement);
      WebChat.renderWebChat(
        {
          directLine: WebChat.createDirectLine({ token }),
          ...(data && { store: WebChat.createStore({}, tellBot) }),
          locale: brazilianStore && data?.storeId === brazilianStore ? 'pt-br' : locale,
          styleOptions: {
            accent: theme.getPropertyValue('--color-accent').trim(),
            primaryFont: `${theme.getPropertyValue('--font-text')}, "Helvetica Neue", Arial, sans-serif`,
            avatarSize: 40,
            botAvatarImage,
            botAvatarInitials: 'BOT',
            userAvatarImage,
            userAvatarInitials: 'USER',
            hideUploadButton: uploadButton !== true,
          },
        },
        this.chatWindow,
      );
    }

    /**
     * The container must exist in the page, while the launch button may be missing. `launch` is
     * set before `makeHeader` runs, which reads it.
     */
    generateView() {
      const { backgroundImage, css, header, title = '' } = this.config;
      this.launch = document.getElementById('zolcb-launch');
      this.container = document.getElementById('zolcb-container');
      this.containerVisible = !this.container.classList.contains('zolcb-hidden');
      this.chatWindow = element('div', { id: 'zolcb-chat-window' });
      if (backgroundImage) {
        // `JSON.stringify` puts the address in quotes and escapes those inside it, so a bracket or
        // a quote in it can't end `url(...)` early.
        this.chatWindow.style.backgroundImage = `url(${JSON.stringify(String(backgroundImage))})`;
      }
      // The configured stylesheet follows the built-in styles, so its rules win where both are
      // equally specific.
      document.head.append(element('style', { textContent: styles }));
      if (css) document.head.append(element('link', { rel: 'stylesheet', href: css }));
      this.container.replaceChildren(
        ...(header === true ? [this.makeHeader()] : []),
        element('div', { id: 'zolcb-chat-container' }, this.chatWindow),
      );
      if (this.launch) {
        this.launch.title = title;
        this.launch.addEventListener('click', () => this.toggleChatVisibility());
      }
    }

    /**
     * `containerVisible` holds the old state until the last line, and the toggles depend on that.
     * For a window hidden at first, it is false: the launch button gets `zolcb-hidden`, the
     * container gets `zolcb-appear`, and the flag becomes true. The container loses `zolcb-hidden`
     * for good, as `display: none` would suppress the animations; from then on `zolcb-disappear`
     * keeps it closed.
     */
    toggleChatVisibility() {
      if (!this.initialized) void this.initChatbot();
      this.launch?.classList.toggle('zolcb-hidden', !this.containerVisible);
      this.container.classList.toggle('zolcb-disappear', this.containerVisible);
      this.container.classList.toggle('zolcb-appear', !this.containerVisible);
      this.container.classList.remove('zolcb-hidden');
      this.containerVisible = !this.containerVisible;
    }

    makeHeader() {
      const { botAvatarImage, subtitle, title = '' } = this.config;
      const titles = element('div', { id: 'zolcb-title' }, title);
      if (subtitle) titles.append(element('small', {}, subtitle));
      const header = element('div', { id: 'zolcb-header' });
      if (botAvatarImage) {
        header.append(element('img', { id: 'zolcb-avatar', src: botAvatarImage, alt: '' }));
      }
      header.append(titles);
      // Without a launch button nothing could open the window again, so it gets no button to close
      // it either.
      if (this.launch) {
        const onclick = () => this.toggleChatVisibility();
        header.append(element('button', { id: 'zolcb-close', type: 'button', title: '×', onclick }, '×'));
      }
      return header;
    }
  };
}
