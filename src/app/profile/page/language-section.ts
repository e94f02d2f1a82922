/*
 * Offers the choice of language inside a collapsible profile section. The selector is told to
 * reload the location, and the section itself keeps no state.
 */
import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { LangSelectComponent } from '#app/ui/lang-select/lang-select';
import { ProfileSection } from './profile-section';

@Component({
  selector: 'kav-profile-language',
  imports: [LangSelectComponent, ProfileSection, TranslatePipe],
  template: `
    <kav-profile-section
      description="account.profile.language.description"
      icon="world"
      title="account.profile.language.title"
      [isExpanded]="isExpanded()"
      (toggleExpand)="toggleExpand.emit()"
    >
      <p>{{ 'account.profile.language.preference-text' | translate }}</p>
      <lang-select pageName="profile" [reloadLocation]="true" />
    </kav-profile-section>
  `,
})
export class LanguageSection {
  /**
   * Whether the section is open belongs to the parent: a click is passed up through toggleExpand,
   * and the section changes when this input does.
   */
  readonly isExpanded = input.required<boolean>();
  readonly toggleExpand = output();
}
