import { Component } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';

/** What the framework alone costs: `npm run bench` compares the client with it. */
@Component({ selector: 'app-root', template: `<button>Sign in</button>` })
class EmptyApp {}

void bootstrapApplication(EmptyApp);
