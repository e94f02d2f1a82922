// The checkout library of a payment provider. It finds its own element by the id.
{
  const { checkout } = window.outsideScripts ?? {};
  if (checkout) {
    const src = `https://${checkout}/checkout/v2/tingg-checkout.js`;
    document.head.append(
      Object.assign(document.createElement('script'), { id: 'Tingg-checkout-library', src }),
    );
  }
}
