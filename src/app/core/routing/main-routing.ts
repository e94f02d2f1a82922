/** Changes the route table while the client runs. The root provides it, since it knows the table. */
export abstract class MainRouting {
  /** `home` opens the dashboard, and `ordering` the ordering home page. */
  abstract beginWithDashboard(): void;
}
