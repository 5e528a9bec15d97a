#pragma once

#include "objects/articoli/Categoria.h"
#include "objects/articoli/ImmagineAggiuntiva.h"
#include "objects/articoli/Listino.h"
#include "objects/articoli/Variante.h"

/// An article of the catalogue with its prices, categories, further pictures and variants. Lists that are set replace
/// the stored rows at the next save; without one they stay as they are.
class Articolo : public Record<Articolo>
{
public:
    static constexpr int TIPO = Definizioni::ARTICOLO;
    static const Tabella &tabella();

    static constexpr const char *XML_ROOT = "xar";
    static constexpr const char *XML_LEGACY_ROOT = "art";
    static constexpr const char *XML_ROOT_DISPONIBILITA = "xst";
    static constexpr const char *XML_CODICE = "cod";
    static constexpr const char *XML_DESCRIZIONE = "des";
    static constexpr const char *XML_IMMAGINE = "imm";
    static constexpr const char *XML_IMMAGINE_AGGIUNTIVA = "im2";
    static constexpr const char *XML_BARCODE = "bar";
    static constexpr const char *XML_CODICE_IVA = "civ";
    static constexpr const char *XML_CODICEAGGIUNTIVO = "co2";

    Articolo();

    /// Takes every field from a download element, absent ones with their defaults, and prepares the child lists for the
    /// save that follows.
    void getFromXML(const ElementoXML &xml) override { getFromXML(xml, false); }
    /// The stock stays as it is when it arrives on its own.
    void getFromXML(const ElementoXML &xml, bool saltaDisponibilita);

    struct Immagini
    {
        QString principale;
        QStringList altre; ///< the further ones and those of the variants
    };
    Immagini getImmagini() const;
    /// The same after a save from that element, without reading the record.
    static Immagini getImmagini(const ElementoXML &xml, const QString &id);

    static std::shared_ptr<Articolo> getArticoloCodice(const QString &codice);
    /// The articles that one tile of the catalogue stands for, hidden ones included: by picture, id or code, as the
    /// settings say.
    static ListaDi<Articolo> getArticoliImmagine(const QString &idArticolo, const QString &codice,
                                                 const QString &immagine);

    /// "" for an id that no article has.
    static QString getCodiceDaId(const QString &id);

    // Child lists
    void setListini(const SottolistaDi<Listino> &listini) { attendi(LISTINI, m_listini, listini); }
    void setCategorieEsterne(const SottolistaDi<Categoria> &categorie) { attendi(CATEGORIE, m_categorie, categorie); }
    void setImmaginiAggiuntive(const SottolistaDi<ImmagineAggiuntiva> &immagini)
    {
        attendi(IMMAGINI, m_immagini, immagini);
    }
    void setVarianti(const SottolistaDi<Variante> &varianti) { attendi(VARIANTI, m_varianti, varianti); }
    ListaDi<Categoria> getCategorieEsterne() const { return Categoria::getCategorie(this); }
    ListaDi<ImmagineAggiuntiva> getImmaginiAggiuntive() const
    {
        return ImmagineAggiuntiva::getImmaginiAggiuntiveID(getId());
    }
    /// Those that wait for the next save.
    SottolistaDi<ImmagineAggiuntiva> getRawImmaginiAggiuntive() const { return getAttesa(IMMAGINI, m_immagini); }
    ListaDi<Variante> getVarianti() const;
    /// Those last saved or waiting, without a query when there are any.
    SottolistaDi<Variante> getRawVarianti() const;

    /// Takes the article out of the catalogue; order lines keep it.
    void nascondi();

    // Values that follow from others
    double getPrezzoListino(const QString &codiceListino) const;
    double getOrdinati() const; ///< in the open order, free goods included
    QString getDescrizioneOrdinati(double quantita);
    static QString getDescrizioneOrdinatiInt(double quantita, double step, const QString &unita,
                                             const QString &confezione);

    // Fields
    const QString &getCodice() const { return m_codice; }
    void setCodice(const QString &codice) { m_codice = codice; }
    const QString &getDescrizione() const { return m_descrizione; }
    void setDescrizione(const QString &descrizione);
    /// The company in multi-company mode, else the first-level category when it is kept here.
    const QString &getCategoria() const { return m_categoria; }
    void setCategoria(const QString &categoria) { m_categoria = categoria; }
    double getPrezzo() const { return m_prezzo; }
    void setPrezzo(double prezzo) { m_prezzo = prezzo; }
    const QString &getImmagine() const { return m_immagine; }
    void setImmagine(const QString &immagine) { m_immagine = immagine; }
    uint getOrdinamento() const { return m_ordinamento; }
    void setOrdinamento(double ordinamento);
    const QString &getNota() const { return m_nota; }
    void setNota(const QString &nota) { m_nota = nota; }
    double getScontoMax() const;
    void setScontoMax(double sconto) { m_scontomax = sconto; }
    const QString &getBarcode() const { return m_barcode; }
    void setBarcode(const QString &barcode) { m_barcode = barcode; }
    /// The multiple in which the article is ordered. Anything not above 0 becomes 1, in `step` also in the record.
    double getStep();
    void setStep(double step) { m_step = step; }
    const QString &getUnitadimisura() const { return m_unitadimisura; }
    void setUnitadimisura(const QString &unita);
    double getAliquotaiva() const { return m_aliquotaiva; }
    void setAliquotaiva(double aliquota) { m_aliquotaiva = aliquota; }
    double getDisponibilita() const { return m_disponibilita; } ///< -1: stock is not managed
    void setDisponibilita(double disponibilita);
    const QString &getUrl() const { return m_url; }
    void setUrl(const QString &url) { m_url = url; }
    bool getOfferta() const { return m_offerta == 1; }
    bool getOfferta2() const { return m_offerta == 2; }
    void setOfferta(int offerta) { m_offerta = offerta; }
    double getPeso() const { return m_peso; }
    void setPeso(double peso) { m_peso = peso; }
    double getNumerico1() const { return m_numerico1; }
    void setNumerico1(double numero) { m_numerico1 = numero; }
    double getNumerico2() const { return m_numerico2; }
    void setNumerico2(double numero) { m_numerico2 = numero; }
    const QString &getCampo1() const { return m_campo1; }
    void setCampo1(const QString &testo) { m_campo1 = testo; }
    const QString &getCampo2() const { return m_campo2; }
    void setCampo2(const QString &testo) { m_campo2 = testo; }
    const QString &getCampo3() const { return m_campo3; }
    void setCampo3(const QString &testo) { m_campo3 = testo; }
    bool isNascosto() const { return m_nascosto; }
    void setNascosto(bool nascosto) { m_nascosto = nascosto; }
    /// A code shared by the articles of one package, or the components: "A=2|B=1".
    const QString &getGruppo() const { return m_gruppo; }
    void setGruppo(const QString &gruppo) { m_gruppo = gruppo; }
    const QString &getCorrelato() const { return m_correlato; }
    void setCorrelato(const QString &correlato) { m_correlato = correlato; }
    const QString &getSteps() const { return m_steps; }
    void setSteps(const QString &steps) { m_steps = steps; }
    const QString &getCodiceIva() const { return m_codiceiva; }
    void setCodiceIva(const QString &codice) { m_codiceiva = codice; }

    // Values of the variant dimensions, parted by commas, where variants have no table
    const QString &getVariante1() const { return m_variante1; }
    void setVariante1(const QString &valori) { m_variante1 = valori; }
    const QString &getVariante2() const { return m_variante2; }
    void setVariante2(const QString &valori) { m_variante2 = valori; }
    const QString &getVariante3() const { return m_variante3; }
    void setVariante3(const QString &valori) { m_variante3 = valori; }
    const QString &getVariante4() const { return m_variante4; }
    void setVariante4(const QString &valori) { m_variante4 = valori; }
    const QString &getVariante5() const { return m_variante5; }
    void setVariante5(const QString &valori) { m_variante5 = valori; }
    const QString &getVariante6() const { return m_variante6; }
    void setVariante6(const QString &valori) { m_variante6 = valori; }

protected:
    void salvaSottoliste() override;
    void eliminaSottoliste() override;

private:
    enum Sottolista : uint { LISTINI = 1, CATEGORIE = 2, IMMAGINI = 4, VARIANTI = 8 };

    template<class T>
    void attendi(Sottolista quale, SottolistaDi<T> &lista, const SottolistaDi<T> &nuova)
    {
        lista = nuova;
        m_sottolisteAttese = nuova ? m_sottolisteAttese | quale : m_sottolisteAttese & ~quale;
    }
    template<class T>
    SottolistaDi<T> getAttesa(Sottolista quale, const SottolistaDi<T> &lista) const
    {
        return m_sottolisteAttese & quale ? lista : std::nullopt;
    }
    template<class T>
    void salvaAttesa(Sottolista quale, const SottolistaDi<T> &lista);

    void leggiCategorie(const ElementoXML &xml);
    void leggiImmagini(const ElementoXML &xml);
    void leggiVarianti(const ElementoXML &xml);

    Testo<50> m_codice;
    QString m_descrizione = QStringLiteral("");
    Testo<50> m_categoria;
    Testo<2000> m_variante1;
    Testo<2000> m_variante2;
    Testo<2000> m_variante3;
    Testo<2000> m_variante4;
    Testo<2000> m_variante5;
    Testo<2000> m_variante6;
    double m_prezzo = 0;
    Testo<255> m_immagine;
    uint m_ordinamento = 0;
    Testo<2000> m_nota;
    double m_scontomax = 100;
    Testo<50> m_barcode;
    double m_step = 1;
    QString m_unitadimisura;
    double m_aliquotaiva;
    double m_disponibilita = -1;
    Testo<2000> m_url;
    int m_offerta = 0;
    double m_peso = 0;
    double m_numerico1 = 0;
    double m_numerico2 = 0;
    Testo<255> m_campo1;
    Testo<255> m_campo2;
    Testo<255> m_campo3;
    bool m_nascosto = false;
    QString m_gruppo = QStringLiteral("");
    QString m_correlato = QStringLiteral("");
    Testo<50> m_steps;
    Testo<20> m_codiceiva;

    // Kept after their save: a rollback makes them wait again.
    SottolistaDi<Listino> m_listini;
    SottolistaDi<Categoria> m_categorie;
    SottolistaDi<ImmagineAggiuntiva> m_immagini;
    SottolistaDi<Variante> m_varianti;
    SottolistaDi<Variante> m_variantiSalvate;
};
