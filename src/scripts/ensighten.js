// The bridge from the client to the tag manager, whose own scripts may come later or never.
{
  window.digitalData ??= {};

  window.callBootstrapperTrigger = (event) => {
    try {
      window.Bootstrapper.ensEvent.trigger(event, window.digitalData);
    } catch {
      console.warn("Analytic script wasn't loaded");
    }
  };
}
