/*
 * Creates the content component at run time and keeps its inputs up to date. The first run of the
 * effect builds it, later ones set the inputs on the same instance. Whatever throws on the way
 * empties the container and goes out through `failed`.
 */
import {
  ComponentRef,
  createComponent,
  Directive,
  DOCUMENT,
  effect,
  EnvironmentInjector,
  inject,
  input,
  output,
  Type,
  untracked,
  ViewContainerRef,
} from '@angular/core';
import { ClosingContent } from '../modal-definition';

/** Builds the content of a dialog. One that fails is reported here and takes no other dialog along. */
@Directive({ selector: '[kavModalContent]', exportAs: 'kavModalContent' })
export class ModalContent {
  private readonly container = inject(ViewContainerRef);
  private readonly document = inject(DOCUMENT);
  private readonly environmentInjector = inject(EnvironmentInjector);
  private content?: ComponentRef<unknown>;

  readonly kavModalContent = input.required<Type<unknown>>();
  readonly inputs = input.required<object>();
  /** See `ModalFrameOptions`. */
  readonly element = input<string>();
  readonly failed = output<unknown>();

  constructor() {
    effect(() => {
      // Both signals are read outside `untracked`, so they alone run the effect again, not what
      // the content reads while it is built.
      const [type, inputs] = [this.kavModalContent(), this.inputs()];
      untracked(() => {
        try {
          this.content ??= this.create(type);
          for (const [name, value] of Object.entries(inputs)) this.content.setInput(name, value);
          // Renders at once, so that an error in the content's template is thrown inside this
          // block and not in the change detection around it.
          this.content.changeDetectorRef.detectChanges();
        } catch (error) {
          this.container.clear();
          this.failed.emit(error);
        }
      });
    });
  }

  private create(type: Type<unknown>): ComponentRef<unknown> {
    const element = this.element();
    const content = createComponent(type, {
      elementInjector: this.container.injector,
      environmentInjector: this.environmentInjector,
      hostElement: element ? this.document.createElement(element) : undefined,
    });
    // From here on the content is checked along with the container, and `clear` destroys it.
    this.container.insert(content.hostView);
    return content;
  }

  /** Tells whether the content deals with the closing itself. */
  askToClose(): boolean {
    const content = this.content?.instance as Partial<ClosingContent> | undefined;
    content?.closeRequested?.();
    return content?.closeRequested !== undefined;
  }
}
