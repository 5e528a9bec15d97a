#include "control/rapporti/RapportiStub.h"

#include "common/HelperNumber.h"

QList<std::shared_ptr<SoggettoRapporto>> RapportiStub::getStub()
{
    static constexpr QStringView MESI[] = {u"giu 07", u"lug 07", u"ago 07", u"set 07", u"ott 07"};
    static constexpr struct
    {
        QStringView nome;
        quint32 colore;
        double valori[std::size(MESI)];
    } CLIENTI[] = {
        {u"Bottega Alba", 0xFF6369, {100, 110, 150, 220, 100}},
        {u"Emporio Brezza", 0x0DF13D, {150, 140, 130, 180, 190}},
        {u"Merceria Corallo", 0x45A1FF, {0, 120, 50, 30, 110}},
        {u"Sartoria Duna", 0xFFAE45, {100, 120, 180, 180, 170}},
    };

    QList<std::shared_ptr<SoggettoRapporto>> esempio;
    for (const auto &cliente : CLIENTI) {
        SoggettoRapporto &serie = *esempio.emplaceBack(std::make_shared<SoggettoRapporto>());
        serie.tipo = SoggettoRapporto::TIPO_CLIENTE;
        serie.denominazione = cliente.nome.toString();
        serie.color = cliente.colore;
        double totale = 0;
        for (size_t mese = 0; mese < std::size(MESI); ++mese) {
            serie.graphicValues.append({MESI[mese].toString(), cliente.valori[mese]});
            totale += cliente.valori[mese];
        }
        serie.importo = HelperNumber::getTesto(totale);
    }
    return esempio;
}
