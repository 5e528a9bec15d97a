#pragma once

/// What opened the grid of sizes and colours. It is called once the grid has written to the order, in this order.
class ITaglieColoriCaller
{
public:
    virtual ~ITaglieColoriCaller() = default;

    /// Shows again how much of the article the order holds.
    virtual void aggiornaQuantita() = 0;
    /// Shows again all its texts about the article.
    virtual void aggiornaLabels() = 0;
};
